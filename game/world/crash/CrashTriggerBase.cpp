/*
 * Passes a touch or a shot on to the scenery listed in crashableObjects. Shots get here through
 * BreakOnTheWay, which searches the path itself, and touches through derived triggers; both end in
 * CallCrash. Calling it again is harmless, as each object breaks only once.
 */
#include "game/world/crash/CrashTriggerBase.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "game/foundation/tools/DT.h"
#include "game/world/crash/CrashableObjectBase.h"

SCENE_CLASS(CrashTriggerBase, Component, crashableObjects)

Ref<CrashTriggerBase> CrashTriggerBase::Beside(const Ref<SceneObject>& hitObject) {
    if (!hitObject || !hitObject->Parent()) return {};
    // The hit object is among these children too, so a trigger on it is also found. The first one
    // wins.
    for (const auto& sibling : hitObject->Parent()->Children())
        if (const auto trigger = sibling->Get<CrashTriggerBase>()) return trigger;
    return {};
}

void CrashTriggerBase::BreakOnTheWay(Vec3 from, Vec3 to) {
    constexpr float radius = 0.05f;
    static const uint32_t zones = Layers::Mask({"Sensor"});
    const Vec3 way = to - from;
    // A capsule of length 0 is a sphere. Unlike SphereSweep, this finds everything on the way, not only the first thing.
    for (const auto& touched : Physics::CapsuleSweep(from, from, radius, way.Normalised(), way.Length(), zones))
        if (const auto trigger = touched.collider->object.Get<CrashTriggerBase>()) trigger->CallCrash({});
}

void CrashTriggerBase::CallCrash(Ref<Collider> collider) {
    for (const auto& crashable : crashableObjects) {
        // A missing entry is only logged, so the rest of the list still breaks.
        if (crashable)
            crashable->Crash(collider);
        else
            DT::LogWarning(&object, "Missed reference! CrashableObjectBase not found.");
    }
}
