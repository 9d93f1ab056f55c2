#include "game/world/crash/CrashableObjectReplaceRandom.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/MiscTools.h"

// Scenes can't set the `crashObject` of CrashableObjectReplace here, because it is chosen at random.
SCENE_CLASS(CrashableObjectReplaceRandom, CrashableObjectBase, crashObjects, maxRandomRotationAngle)

void CrashableObjectReplaceRandom::CrashItself(Ref<Collider> collider) {
    crashObject = CollectionExtensions::GetRandomItemOrDefault(crashObjects);
    CrashableObjectReplace::CrashItself(collider);
    if (crashObject) crashObject->pose.rotation = Quat::Euler(0, MiscTools::RandomBetween(0.f, maxRandomRotationAngle), 0);
}
