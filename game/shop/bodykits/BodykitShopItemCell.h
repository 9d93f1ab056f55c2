#pragma once

#include "game/link/catalogue/BodykitData.h"
#include "game/shop/strip/PicturedCell.h"

// A camouflage or decal in its shop's strip. The collection of `sprImage` has a picture for each id.
class BodykitShopItemCell : public PicturedCell {
public:
    static constexpr const char* BUTTON_NAME_PREFIX = "btnBodykit";

    Shared<::BodykitData> BodykitData() { return GetData<::BodykitData>(); }

    std::string ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
    void UpdateElements() override;
};

class PatternShopItemCell : public BodykitShopItemCell {};
class DecalShopItemCell : public BodykitShopItemCell {};
