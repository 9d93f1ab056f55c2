#include "game/vehicles/shells/IRCM.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"

SCENE_CLASS(IRCM, Shell, accelerationRatio)

void IRCM::Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) {
    Arm(owner, damage, hitMask, victimId, shellType);
    object.pose.rotation = {};
    Launch();
    Announce(true);
}

void IRCM::Disactivate() {
    Shell::Disactivate();
    Announce(false);
}

// For the helicopter's screens.
void IRCM::Announce(bool flies) const {
    if (GameData::IsGame(Game::Morkane))
        Dispatcher::Send(EventId::ShellStateChanged, EventInfo_BIIII(flies, victimId, ownerId, static_cast<int>(shellType), id));
}

void IRCM::EachFrame() {
    static const unsigned ground = Layers::Mask({"Default", "Terrain", "Water"});
    const Vec3 position = object.Position();
    if (flightDistance > maxDistance || Physics::Ray(position, -Vec3::Up, GROUND_CHECK_RAY_LENGTH, ground)) return Disactivate();

    currentSpeed += (speed - currentSpeed) * accelerationRatio;
    const float deltaPos = currentSpeed * Now::frameTime;
    object.Position(position - object.Rotation().Up() * deltaPos);
    flightDistance += deltaPos;
}
