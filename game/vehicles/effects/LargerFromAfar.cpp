#include "game/vehicles/effects/LargerFromAfar.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(LargerFromAfar, Component, trueUntil, growth, most, shield)

void LargerFromAfar::WhenWoken() {
    hull = object.Get<VehicleController>()->Body();
    if (hull) ownScale = hull->pose.scale;
}

void LargerFromAfar::EachFrameLate() {
    const auto camera = Camera::Main();
    if (!camera || !hull) return;
    const float distance = Distance(camera->object.Position(), hull->Position());
    Grow(std::clamp(std::pow(distance / trueUntil, growth), 1.f, most));
}

void LargerFromAfar::Grow(float times) {
    if (hull) hull->pose.scale = ownScale * times;
    if (shield) shield->pose.scale = Vec3::One * times;
}
