#include "game/hangar/pages/MainMenuButtons.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(MainMenuButtons, Component, vehicleShopBtn, moduleShopBtn, patternShopBtn, decalShopBtn, goToBattleBtn, backBtn)
