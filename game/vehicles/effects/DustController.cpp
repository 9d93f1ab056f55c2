#include "game/vehicles/effects/DustController.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/physics/Contact.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(DustController, Component, maxParticleSystems, angularVelocityThreshold)

void DustController::WhenWoken() {
    vehicleController = object.Get<VehicleController>();
}

void DustController::WhenContactBegins(const Contact& contact) {
    if (std::exchange(contactTime, Now::time) != Now::time) groundContacts.clear();
    if (std::ssize(groundContacts) < maxParticleSystems) groundContacts.push_back(contact.point);
}

void DustController::EachFrame() {
    const auto map = MapParticles::Instance;
    if (!map || !map->groundDust || !vehicleController || !vehicleController->IsAvailable() || groundContacts.empty()) return;

    const Vec3 spin = vehicleController->LocalAngularVelocity();
    const bool shaken = std::max(std::abs(spin.x), std::abs(spin.z)) >= angularVelocityThreshold;
    if (shaken && !isDusting)
        for (Vec3 point : groundContacts) EffectPoolDispatcher::GetFromPool(map->groundDust, point, Quat{});
    isDusting = shaken;
}
