#include "game/gui/pages/StateActiveChangeNotifier.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(StateActiveChangeNotifier, Component)
