#include "game/spare/CrashObject.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashObject, Component, defaultVersion, crashVersion, Crash)

void CrashObject::Crash() {
    crashVersion->Active(true);
    defaultVersion->Active(false);
}
