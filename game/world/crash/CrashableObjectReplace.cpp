/*
 * Hides the whole object and shows its broken model in the same place, below the object's parent.
 * Restoring reverses both steps.
 */
#include "game/world/crash/CrashableObjectReplace.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashableObjectReplace, CrashableObjectBase, crashObject)

void CrashableObjectReplace::CrashItself(Ref<Collider>) {
    object.Active(false);
    // Without a model the object still disappears, but no effects play.
    if (!crashObject) return WarnOfMissing("crashObject template");
    remains.Show(crashObject, object.Parent());
    PlayCrashEffects();
}

void CrashableObjectReplace::RestoreItself() {
    object.Active(true);
    remains.PutBack();  // the broken model is hidden again
}
