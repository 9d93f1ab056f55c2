/*
 * Swaps the main material and plays the effects; the object stays visible and needs a
 * SceneRenderer on itself.
 */
#include "game/world/crash/CrashableMaterialReplace.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"

SCENE_CLASS(CrashableMaterialReplace, CrashableObjectBase, crashMaterial)

void CrashableMaterialReplace::CrashItself(Ref<Collider>) {
    object.Get<SceneRenderer>()->MainMaterial(crashMaterial);
    PlayCrashEffects();
}
