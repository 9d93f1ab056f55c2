#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/shop/strip/PicturedCell.h"

// A vehicle in the shop's strip. Everything that it shows except the lock is optional.
class VehicleShopItemCell : public PicturedCell {
public:
    static constexpr const char* BUTTON_NAME_PREFIX = "btnVehicle";

    Ref<SceneObject> sprDoubleExp;
    Ref<ActivatedUpDownButton> comingSoonActivationScript;
    std::vector<Ref<SceneObject>> objectsForTankGroups;  // from group 1, like the colours; a group may have none
    std::vector<Ref<BaseSprite>> vehicleTypeSprites;
    bool useColoringForVehicleTypeIcons = false;
    std::vector<Colour> colorsForGroups;

    Shared<VehicleInfo> Info() { return GetData<VehicleInfo>(); }
    void ShowDoubleExp();

    std::string ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
    void UpdateElements() override;

private:
    void ShowTypeAndGroup(const VehicleInfo& vehicle);
};
