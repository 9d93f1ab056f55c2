#include "game/gui/lists/FactoryClickableItem.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FactoryClickableItem, Component)
