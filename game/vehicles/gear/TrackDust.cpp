#include "game/vehicles/gear/TrackDust.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(TrackDust, Component)

void TrackDust::WhenWoken() {
    vehicle = object.GetAbove<VehicleController>();
    dust = object.Get<ParticleSystem>();
    fullRate = dust->emissionRate;
    dust->emissionRate = 0;
    if (const auto map = MapParticles::Instance; map && map->groundDust)
        if (const auto ofGround = map->groundDust->Get<ParticleSystem>()) dust->colours = ofGround->colours;
}

void TrackDust::EachFrame() {
    // Another player tells both his speed and his top speed, so their ratio may be anything.
    dust->emissionRate = vehicle && vehicle->IsAvailable() ? fullRate * std::fmin(std::abs(vehicle->CurrentSpeedRatio()), 2.f) : 0;
}
