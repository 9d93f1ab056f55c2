/*
 * Registers two components that only hold references, for scene data to set and other code to use.
 */
#include "game/spare/UIButton.h"

#include "engine/data/SceneClass.h"
#include "engine/spare/InterfaceMask.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"

SCENE_CLASS(UIButton, Component, uiItem, boxCollider, depthMask)
SCENE_CLASS(UIField, Component, depthmask)
