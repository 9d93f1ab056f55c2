#include "game/world/crash/CrashTriggerBase.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/world/crash/CrashableObjectBase.h"

SCENE_CLASS(CrashTriggerBase, Component, crashableObjects)

Ref<CrashTriggerBase> CrashTriggerBase::Beside(const Ref<SceneObject>& hitObject) {
    if (!hitObject || !hitObject->Parent()) return {};
    for (const auto& sibling : hitObject->Parent()->Children())
        if (const auto trigger = sibling->Get<CrashTriggerBase>()) return trigger;
    return {};
}

void CrashTriggerBase::CallCrash(Ref<Collider> collider) {
    for (const auto& crashable : crashableObjects) {
        if (crashable)
            crashable->Crash(collider);
        else
            DT::LogWarning(&object, "Missed reference! CrashableObjectBase not found.");
    }
}
