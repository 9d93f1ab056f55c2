#include "game/hud/markers/TankIndicator.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/Camera.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankIndicator, Component, wrapper, healthBar, playerName, sprKillerAim, friendColor, enemyColor, friendBar, enemyBar,
            minScaleRatio, pixelsIndicatorUpToPer1000M)

void TankIndicator::Init() {
    playerName->maxLength = 14;
    fullWidth = healthBar->dimensions.x;
    IsOffenderForMain(false);
    UpdateElements();
}

void TankIndicator::UpdateElements() {
    if (!Vehicle || !Vehicle->data) return;
    const bool isFriend = Vehicle->IsMainsFriend();
    playerName->text = Vehicle->data->playerName;
    playerName->colour = isFriend ? friendColor : enemyColor;
    healthBar->picture = isFriend ? friendBar : enemyBar;
}

void TankIndicator::RedrawHealthBar(int newValue) {
    const int whole = std::max(Vehicle->data->maxArmor, 1);
    healthBar->dimensions.x = fullWidth * Clamp01(static_cast<float>(newValue) / static_cast<float>(whole));
}

void TankIndicator::Hidden(bool value) {
    hidden = value;
    wrapper->Active(!hidden);
}

bool TankIndicator::IsOffenderForMain() const {
    return sprKillerAim->Active();
}

void TankIndicator::IsOffenderForMain(bool value) {
    sprKillerAim->Active(value);
}

// After the camera has moved.
void TankIndicator::EachFrameLate() {
    if (hidden || !Vehicle || !BattleController::MyVehicle()) return;
    const Vec3 place = Vehicle->IndicatorPointPosition();
    const auto seen = ScreenPoint(place);
    wrapper->Active(seen.has_value());
    if (!seen) return;

    // Farther ones are smaller, and a little higher so that they stay clear of their vehicles.
    constexpr float smallest = 180;  // metres away
    wrapper->pose.scale = Vec3::One * Clamp(1 - Camera::Main()->WorldToViewport(place).z / smallest, minScaleRatio, 1);
    const float distance = Distance(BattleController::MyVehicle()->object.Position(), Vehicle->object.Position());
    wrapper->Position(*seen + Vec3::Up * (distance * pixelsIndicatorUpToPer1000M / 1000));
}
