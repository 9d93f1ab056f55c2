#include "game/world/crash/CrashableObjectTree.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/foundation/tools/SceneObjectExtensions.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(CrashableObjectTree, CrashableObjectBase, stump, objectsToHide, componentsToActivate)

void CrashableObjectTree::WhenWoken() {
    if (const auto redundant = object.Get<RigidBody>()) {
        // A standing tree needs no rigid body: Topple adds one.
        DT::LogWarning("Redundant Rigidbody! Deleting it... Path: '{0}'.", GOExtensions::GetPath(&object));
        redundant->Destroy();
    }
    renderer = object.GetFirstBelow<ObjectRenderer>();
}

void CrashableObjectTree::CrashItself(Ref<Collider> collider) {
    // 1. The stump stays, the trunk falls.
    if (stump) remains.Show(stump, object.Parent());
    if (brokeLongAgo) return object.Active(false);
    trunkHidingRoutine.Stop();
    trunkHidingRoutine = Run(TrunkHiding());
    // A shot has no collider. The source is then a random point 1 m from the origin, so the tree falls away from the middle of the map.
    Topple(collider ? collider->object.Position() : MiscTools::RandomOnUnitSphere());
    PlayCrashEffects();

    // 2. Hide what belongs to the standing tree, and enable what belongs to the falling one.
    for (const auto& hidden : objectsToHide) hidden ? hidden->Active(false) : WarnOfMissing("objectToHide");
    for (const auto& component : componentsToActivate) component ? component->Enabled(true) : WarnOfMissing("componentToActivate");
}

void CrashableObjectTree::Topple(Vec3 source) {
    const Box bounds = renderer->Bounds();
    if (!rigidbody) rigidbody = object.Add<RigidBody>();
    rigidbody->centreOfMass = Vec3::Up * (bounds.Size().y / 3);
    rigidbody->inertiaSize = bounds.Size() * 1.5f;  // larger than its real size, so that the hard push topples it more slowly

    const Vec3 away = ProjectOnPlane(object.Position() - source, Vec3::Up).Normalised();
    rigidbody->Push(away * MiscTools::RandomBetween(ADDITIONAL_FORCE_AMOUNT_MIN, ADDITIONAL_FORCE_AMOUNT_MAX), bounds.max);
}

Routine CrashableObjectTree::TrunkHiding() {
    co_await Seconds(TRUNK_HIDING_DURATION);
    object.Active(false);
}

// Nothing in the game calls this so far. The trunk is shown again, but still lies as it fell.
void CrashableObjectTree::RestoreItself() {
    remains.PutBack();
    object.Active(true);
}
