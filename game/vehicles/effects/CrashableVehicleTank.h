#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"
#include "game/foundation/events/EventInfo.h"

class CrashTransformVehicle;
class TankController;

// Leaves the tank's wreck where it was destroyed; the wreck sinks into the ground and is there until the tank is back.
class CrashableVehicleTank : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnTankKilled(EventId id, EventInfo* info);
    void OnTankRespawned(EventId id, EventInfo* info);
    void OnMainTankAppeared();
    void Crash();
    void Restore();
    void ShowSpecialObjects(bool shown);

    Ref<TankController> tankController;
    Ref<CrashTransformVehicle> crashObject;
    Ref<SceneObject> initialParent;
    Pose initialPose;  // under that
    bool isDescending = false;
    Vec3 destination;
};
