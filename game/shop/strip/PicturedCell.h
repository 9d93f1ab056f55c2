#pragma once

#include <vector>

#include "game/shop/strip/ShopItemCell.h"

class ActivatedUpDownButton;
class BaseSprite;
class SaleSticker;
class TextMesh;

// What the cells of vehicles, camouflages and decals show alike. All but the lock may be missing.
class PicturedCell : public ShopItemCell {
public:
    Ref<ActivatedUpDownButton> lockScript;  // activated: the player's level is high enough, or he has it already
    Ref<BaseSprite> sprImage, sprLockedImage;
    Ref<TextMesh> lblLockedUntilLevel;
    std::vector<Ref<TextMesh>> descriptionLabels;
    Ref<SceneObject> icoVipObject;
    Ref<SaleSticker> saleSticker;

protected:
    void ShowTerms(EntityData& entry, bool isOwned);  // its name, lock, VIP icon and discount; derived classes show its pictures
};
