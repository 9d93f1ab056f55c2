#pragma once

#include "engine/math/Vec.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/shop/strip/ShopItemCell.h"

class BaseSprite;
class TextMesh;

// A kind of module in the armory, with its level on the installed vehicle. The scene has a cell for each kind, so the cells aren't filled
// with data.
class ModuleShopItemCell : public ShopItemCell {
public:
    static constexpr const char* BUTTON_NAME_PREFIX = "btnModule";

    ModuleType moduleType = ModuleType::Cannon;
    Ref<BaseSprite> sprUpgradeArrow;  // shown if the module can be upgraded or is being delivered
    Ref<TextMesh> lblLevel;
    bool changeUpgradeSpriteColorInsteadOfChangingSprite = false;
    Colour moduleIndicatorColor, awaitedModuleIndicatorColor;

    Shared<::ModuleData> ModuleData() const;  // null if the catalogue lacks it
    int Level() const;

    std::string ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
    Shared<EntityData> Data() override { return ModuleData(); }
    void Data(Shared<EntityData>) override {}
    void Init(const Shared<EntityData>&, const Ref<ScrollableArea>&) override {}
    void UpdateElements() override;

    void WhenWoken() override;
    void WhenPaused(bool paused) override;
};
