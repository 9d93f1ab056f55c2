/*
 * Registers StateActiveChangeNotifier as a Component, with no fields listed.
 */
#include "game/gui/StateActiveChangeNotifier.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(StateActiveChangeNotifier, Component)
