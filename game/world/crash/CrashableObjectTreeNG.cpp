/*
 * Checks the tree's position at each physics step; a single coordinate that isn't a number is
 * enough to destroy it.
 */
#include "game/world/crash/CrashableObjectTreeNG.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashableObjectTreeNG, CrashableObjectTree)

void CrashableObjectTreeNG::EachPhysicsStep() {
    const Vec3 at = object.Position();
    if (!std::isnan(at.x) && !std::isnan(at.y) && !std::isnan(at.z)) return;
    StopRoutines();
    object.Destroy();
}
