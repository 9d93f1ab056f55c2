#pragma once

#include <vector>

#include "game/hangar/looks/BodykitData.h"
#include "game/shop/strip/ShopItemCell.h"

class ActivatedUpDownButton;
class BaseSprite;
class SaleSticker;
class TextMesh;

// A camouflage or decal in its shop's strip.
class BodykitShopItemCell : public ShopItemCell {
public:
    static constexpr const char* BUTTON_NAME_PREFIX = "btnBodykit";

    Ref<ActivatedUpDownButton> lockScript;  // activated: the player's level is high enough
    Ref<BaseSprite> sprImage;               // its collection has a picture for each id
    Ref<SceneObject> icoVipObject;
    std::vector<Ref<TextMesh>> descriptionLabels;
    Ref<BaseSprite> sprLockedImage;  // may be missing, like all that follow
    Ref<TextMesh> lblLockedUntilLevel;
    Ref<SaleSticker> saleSticker;
    Ref<SceneObject> icoOwned;

    Shared<::BodykitData> BodykitData() { return GetData<::BodykitData>(); }

    std::string ButtonNamePrefix() override { return BUTTON_NAME_PREFIX; }
    void UpdateElements() override;
};

class PatternShopItemCell : public BodykitShopItemCell {};
class DecalShopItemCell : public BodykitShopItemCell {};
