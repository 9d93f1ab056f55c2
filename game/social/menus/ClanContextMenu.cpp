/*
 * Registers the clan menu's scene class, which adds no fields to its base.
 */
#include "game/social/menus/ClanContextMenu.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(ClanContextMenu, Tanks::ContextMenu)
