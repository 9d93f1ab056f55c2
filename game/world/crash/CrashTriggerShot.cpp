/*
 * Registers the shot trigger and its ReceiveShot, which passes no collider.
 */
#include "game/world/crash/CrashTriggerShot.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashTriggerShot, CrashTriggerBase, ReceiveShot)
