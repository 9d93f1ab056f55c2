#include "game/spare/IndestructibleObject.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(IndestructibleObject, Component)

void IndestructibleObject::WhenWoken() {
    if (isInstantiated) return object.Destroy();
    isInstantiated = true;
    object.KeepAcrossScenes();
}
