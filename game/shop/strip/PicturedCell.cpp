#include "game/shop/strip/PicturedCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/shop/lots/SaleSticker.h"

SCENE_CLASS(PicturedCell, ShopItemCell, lockScript, sprImage, sprLockedImage, lblLockedUntilLevel, descriptionLabels, icoVipObject,
            saleSticker)

void PicturedCell::ShowTerms(EntityData& entry, bool isOwned) {
    if (const std::string name = entry.Description(); !name.empty())
        for (const auto& label : descriptionLabels) label->text = name;

    const bool isLocked = entry.LockCondition() && !isOwned;  // prizes can be used at any level
    lockScript->Activated(!isLocked);
    if (isLocked && lblLockedUntilLevel) lblLockedUntilLevel->text = std::to_string(entry.availabilityLevel);

    if (icoVipObject) icoVipObject->Active(entry.isVip);
    if (saleSticker) saleSticker->ShowDiscount(entry.HasActiveDiscount() && !isOwned ? entry.DiscountVal() : 0);
}
