/*
 * Registers the touch trigger, which inherits its list of scenery.
 */
#include "game/world/crash/CrashTriggerCollision.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CrashTriggerCollision, CrashTriggerBase)
