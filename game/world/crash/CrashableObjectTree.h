#pragma once

#include "game/world/crash/CrashableObjectBase.h"

class ObjectRenderer;
class RigidBody;

// A tree that topples away from whatever hit it. The trunk disappears a little later, the stump stays. Its collider belongs on the layer
// "Debris", so that the falling trunk lands on the ground but doesn't stop vehicles.
class CrashableObjectTree : public CrashableObjectBase {
public:
    static constexpr double TRUNK_HIDING_DURATION = 5;                                           // seconds until the fallen trunk is gone
    static constexpr float ADDITIONAL_FORCE_AMOUNT_MIN = 75, ADDITIONAL_FORCE_AMOUNT_MAX = 200;  // newtons, for one step

    Ref<SceneObject> stump;
    std::vector<Ref<SceneObject>> objectsToHide;
    std::vector<Ref<Component>> componentsToActivate;

    void WhenWoken() override;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override;

private:
    void Topple(Vec3 source);
    Routine TrunkHiding();

    Remains remains;
    Ref<RigidBody> rigidbody;
    Ref<ObjectRenderer> renderer;
    Routine trunkHidingRoutine;
};
