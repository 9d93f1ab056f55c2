/*
 * Registers a component that only holds two references from scene data.
 */
#include "game/spare/UpDownBtnContent.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

SCENE_CLASS(UpDownBtnContent, Component, txtLbl, spr)
