#include "game/spare/LogSceneObjectStateChange.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"

SCENE_CLASS(LogSceneObjectStateChange, Component)

void LogSceneObjectStateChange::WhenEnabled() {
    Log::Error(object.Path() + " was enabled");
}

void LogSceneObjectStateChange::WhenDisabled() {
    Log::Error(object.Path() + " was disabled");
}
