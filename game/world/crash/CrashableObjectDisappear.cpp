#include "game/world/crash/CrashableObjectDisappear.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashableObjectDisappear, CrashableObjectBase)

void CrashableObjectDisappear::CrashItself(Ref<Collider>) {
    object.Active(false);
    PlayCrashEffects();  // these come from pools, so they aren't hidden with the object
}
