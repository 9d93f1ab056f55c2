#include "game/shop/bodykits/BodykitShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/hangar/armory/VehicleUpgrades.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/shop/lots/SaleSticker.h"

SCENE_CLASS(BodykitShopItemCell, ShopItemCell, lockScript, sprImage, icoVipObject, descriptionLabels, sprLockedImage, lblLockedUntilLevel,
            saleSticker, icoOwned)
SCENE_CLASS(PatternShopItemCell, BodykitShopItemCell)
SCENE_CLASS(DecalShopItemCell, BodykitShopItemCell)

void BodykitShopItemCell::UpdateElements() {
    const auto bodykit = BodykitData();
    if (!bodykit || !object.Shown()) return;

    if (const std::string name = bodykit->Description(); !name.empty())
        for (const auto& label : descriptionLabels) label->text = name;
    sprImage->picture = bodykit->IdString();
    if (sprLockedImage) {
        sprLockedImage->collection = sprImage->collection;
        sprLockedImage->picture = sprImage->picture;
    }

    const bool isLocked = bodykit->LockCondition();
    lockScript->Activated(!isLocked);
    if (isLocked && lblLockedUntilLevel) lblLockedUntilLevel->text = std::to_string(bodykit->availabilityLevel);
    icoVipObject->Active(bodykit->isVip);

    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    const bool isOwned = upgrades && upgrades->GetPurchasedBodykit(bodykit->Type(), bodykit->id);
    if (icoOwned) icoOwned->Active(isOwned);
    if (!saleSticker) return;
    saleSticker->SetActive(bodykit->HasActiveDiscount() && !isOwned);
    if (bodykit->HasActiveDiscount()) saleSticker->SetTextWithFormatString({std::to_string(bodykit->DiscountVal())});
}
