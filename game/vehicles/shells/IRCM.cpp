#include "game/vehicles/shells/IRCM.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"

SCENE_CLASS(IRCM, Shell, accelerationRatio)

void IRCM::Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) {
    Arm(owner, damage, hitMask, victimId, shellType);
    object.pose.rotation = {};
    Launch();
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
