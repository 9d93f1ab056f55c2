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
    dust->emissionRate = vehicle && vehicle->IsAvailable() ? fullRate * std::abs(vehicle->CurrentSpeedRatio()) : 0;
}
