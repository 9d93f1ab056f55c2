#include "game/hangar/BodykitController.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(BodykitController, Component)
