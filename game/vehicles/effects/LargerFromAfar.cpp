#include "game/vehicles/effects/LargerFromAfar.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/Camera.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(LargerFromAfar, Component, trueUntil, growth, most)

void LargerFromAfar::WhenEnabled() {
    hull = object.Get<FlightController>()->shipTransform;
}

void LargerFromAfar::EachFrameLate() {
    const auto camera = Camera::Main();
    if (!camera || !hull) return;
    const float distance = Distance(camera->object.Position(), hull->Position());
    Grow(std::clamp(std::pow(distance / trueUntil, growth), 1.f, most));
}

void LargerFromAfar::Grow(float times) {
    if (hull) hull->pose.scale = Vec3::One * times;
}
