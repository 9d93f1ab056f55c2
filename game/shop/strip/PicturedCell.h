#pragma once

#include <vector>

#include "game/shop/strip/ShopItemCell.h"

class ActivatedUpDownButton;
class BaseSprite;
class SaleSticker;
class TextMesh;

// Base of the cells for vehicles, camouflages and decals. Everything except the lock is optional.
class PicturedCell : public ShopItemCell {
public:
    Ref<ActivatedUpDownButton> lockScript;  // activated: the player's level is high enough, or they already own it
    Ref<BaseSprite> sprImage, sprLockedImage;
    Ref<TextMesh> lblLockedUntilLevel;
    std::vector<Ref<TextMesh>> descriptionLabels;
    Ref<SceneObject> icoVipObject;
    Ref<SaleSticker> saleSticker;

protected:
    void ShowTerms(EntityData& entry, bool isOwned);  // its name, lock, VIP icon and discount; derived classes show its pictures
};
