#include "game/vehicles/gear/TrackDust.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TrackDust, Component)

void TrackDust::WhenWoken() {
    vehicle = object.GetAbove<VehicleController>();
    dust = object.Get<ParticleSystem>();
    fullRate = dust->emissionRate;
    dust->emissionRate = 0;
}

void TrackDust::EachFrame() {
    // Other players send both their speed and their top speed, so the ratio could be anything. Here it is at most 2.
    dust->emissionRate = vehicle && vehicle->IsAvailable() ? fullRate * std::fmin(std::abs(vehicle->CurrentSpeedRatio()), 2.f) : 0;
}
