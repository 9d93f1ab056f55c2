#include "game/hud/controls/CentredThrottleLevel.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/widgets/BoxCollider2D.h"

SCENE_CLASS(CentredThrottleLevel, ThrottleLevel)

void CentredThrottleLevel::ResetThumbPosition() {
    ThrottleLevel::ResetThumbPosition();
    thumbPosition.y = MaxFillerSize();
}

// Only an initial length, until there is a vehicle whose speed UpdateFiller can show.
void CentredThrottleLevel::SetupFiller() {
    ShowFiller(thumb->pose.position.y / FACTOR * Sign(Value));
}

void CentredThrottleLevel::UpdateValue() {
    const float half = MaxFillerSize();
    Value = Clamp((thumb->pose.position.y - MinThumbPosition - half) / half, -1, 1);
}

void CentredThrottleLevel::UpdateFiller() {
    targetFillerDimensions = Value * fillerCollider->size.y / FACTOR;
    ShowFiller(Clamp(targetFillerDimensions * AccelerationProgress(), -MaxFillerSize(), MaxFillerSize()));
}

void CentredThrottleLevel::CalcThumbAndBarReleased() {
    thumbPosition.y = MoveTowards(thumbPosition.y, MaxFillerSize(), Now::frameTime * THUMB_SLIDING_SPEED);
}
