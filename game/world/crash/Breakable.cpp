/*
 * Registers Breakable, with its three templates as fields for scenes.
 */
#include "game/world/crash/Breakable.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(Breakable, Component, DestroyedTemplate, ExplosionTemplate, BlastMarkTemplate)
