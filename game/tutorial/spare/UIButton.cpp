#include "game/tutorial/spare/UIButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BoxCollider2D.h"
#include "engine/sprites/ClickableItem.h"
#include "engine/sprites/spare/InterfaceMask.h"

SCENE_CLASS(UIButton, Component, uiItem, boxCollider, depthMask)
SCENE_CLASS(UIField, Component, depthmask)
