#include "game/foundation/time/RoutineHelper.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(RoutineHelper, Component)

void RoutineHelper::WhenWoken() {
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
}

Routine RoutineHelper::Play(Routine routine) {
    return instance ? instance->Run(std::move(routine)) : Routine();
}
