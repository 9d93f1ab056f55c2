#pragma once

#include "engine/objects/Component.h"

// The main menu's buttons that tutorials point at.
class MainMenuButtons : public Component {
public:
    Ref<SceneObject> vehicleShopBtn, moduleShopBtn, patternShopBtn, decalShopBtn, goToBattleBtn, backBtn;

    const Ref<SceneObject>& VehicleShopBtn() const { return vehicleShopBtn; }
    const Ref<SceneObject>& ModuleShopBtn() const { return moduleShopBtn; }
    const Ref<SceneObject>& PatternShopBtn() const { return patternShopBtn; }
    const Ref<SceneObject>& DecalShopBtn() const { return decalShopBtn; }
    const Ref<SceneObject>& GoToBattleBtn() const { return goToBattleBtn; }
    const Ref<SceneObject>& BackBtn() const { return backBtn; }
};
