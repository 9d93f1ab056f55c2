#include "game/hud/controls/ThrottleLevel.h"

#include <cassert>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(ThrottleLevel, Component, wrapper, thumb, filler, sprBackground, throttleMultiplier, platformSpecificPositionChanger,
            OnBtnHigherPressed, OnBtnLowerPressed, OnBtnRelease, OnLevelBarPressed, OnLevelBarReleased, OnLevelPressed, OnLevelReleased)

void ThrottleLevel::WhenWoken() {
    assert(MaxThumbPosition() > 0);
    thumbUIItem = thumb->Get<ClickableItem>();
    fillerSprite = filler->Get<SlicedSprite>();
    fillerUIItem = filler->Get<ClickableItem>();
    fillerCollider = filler->Get<BoxCollider2D>();
    if (platformSpecificPositionChanger) platformSpecificPositionChanger->State(BattleGUI::IsTargetPlatformForShowingJoysticks() ? 0 : 1);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &ThrottleLevel::Init);
    Dispatcher::Subscribe(EventId::MyTankRespawned, this, &ThrottleLevel::OnMyTankRespawned);
    Value = 0;  // the vehicle appears before these controls are shown, and mustn't start with the last battle's value
}

void ThrottleLevel::BeforeFirstFrame() {
    wrapper->Active(true);
    ResetThumbPosition();
    SetupFiller();
    UpdateValue();
}

void ThrottleLevel::Init() {
    flightController = BattleController::MyVehicle().As<FlightController>();
}

void ThrottleLevel::OnMyTankRespawned() {
    ResetThumbPosition();
    UpdateValue();
    UpdateFiller();
}

void ThrottleLevel::EachFrame() {
    if (!flightController || !IsOn) return;

    // 1. Where a finger wants the thumb.
    if (isThumbPressed)
        CalcThumbPressed();
    else if (isThumbPressedHigher)
        CalcThumbPressedHigher();
    else if (isThumbPressedLower)
        CalcThumbPressedLower();
    if (isBarPressed) FollowFinger(*fillerUIItem);

    // 2. Move it there.
    thumb->pose.position = thumbPosition;
    UpdateValue();
    UpdateFiller();

    // 3. Unless a finger is on thumb or bar, the keys move it. In a CentredThrottleLevel it glides back to the middle instead, nearly as
    // fast as the two buttons move it away.
    if (!isBarPressed && !isThumbPressed) CalcThumbAndBarReleased();
}

// --- the thumb

// Scales a step that is meant for 60 frames a second to this frame. Devices run at 40 to 75.
static float InThisFrame(float step) {
    return step * Now::frameTime * 60;
}

float ThrottleLevel::MaxThumbPosition() const {
    return sprBackground->dimensions.y;
}

void ThrottleLevel::ResetThumbPosition() {
    thumbPosition = thumb->pose.position;
    thumbPosition.y = MinThumbPosition;
}

void ThrottleLevel::FollowFinger(const ClickableItem& touched) {
    thumbPosition.y = Clamp(sprBackground->object.World().PointInside(touched.TouchPoint()).y, MinThumbPosition, MaxThumbPosition());
}

void ThrottleLevel::CalcThumbPressed() {
    FollowFinger(*thumbUIItem);
}

void ThrottleLevel::CalcThumbPressedHigher() {
    thumbPosition.y = MoveTowards(thumbPosition.y, MaxThumbPosition(), InThisFrame(Now::physicsStep * THUMB_SLIDING_SPEED));
}

void ThrottleLevel::CalcThumbPressedLower() {
    thumbPosition.y = MoveTowards(thumbPosition.y, MinThumbPosition, InThisFrame(Now::physicsStep * THUMB_SLIDING_SPEED));
}

void ThrottleLevel::CalcThumbAndBarReleased() {
    const float step = InThisFrame(throttleMultiplier * flightController->ThrottleLevelInputAxis());
    thumbPosition.y = Clamp(thumbPosition.y + step, MinThumbPosition, MaxThumbPosition());
}

void ThrottleLevel::UpdateValue() {
    Value = Clamp01(thumb->pose.position.y / MaxFillerSize());  // here the longest filler is as long as the thumb's travel
}

// --- the filler

float ThrottleLevel::AccelerationProgress() const {
    if (!flightController || flightController->TargetSpeed() == 0) return 1;
    return flightController->CurrentSpeed() / flightController->TargetSpeed();
}

void ThrottleLevel::SetupFiller() {
    ShowFiller(thumb->pose.position.y);
}

void ThrottleLevel::UpdateFiller() {
    constexpr float atRest = 5;  // a sliver that shows that the engine is running
    targetFillerDimensions = fillerCollider->size.y * Value;
    if (targetFillerDimensions - MinFillerSize < 0.000001f) targetFillerDimensions = atRest;
    ShowFiller(Clamp(targetFillerDimensions * AccelerationProgress(), MinFillerSize, MaxFillerSize()));
}

void ThrottleLevel::ShowFiller(float height) {
    fillerSprite->dimensions.y = std::abs(height);
    fillerSprite->scale.y = Sign(height);
}
