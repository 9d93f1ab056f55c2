/*
 * Registers FactoryClickableItem as a Component, with no fields listed.
 */
#include "game/gui/FactoryClickableItem.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FactoryClickableItem, Component)
