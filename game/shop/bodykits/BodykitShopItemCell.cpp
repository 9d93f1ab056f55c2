#include "game/shop/bodykits/BodykitShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

SCENE_CLASS(BodykitShopItemCell, PicturedCell)
SCENE_CLASS(PatternShopItemCell, BodykitShopItemCell)
SCENE_CLASS(DecalShopItemCell, BodykitShopItemCell)

void BodykitShopItemCell::UpdateElements() {
    const auto bodykit = BodykitData();
    if (!bodykit || !object.Shown()) return;

    sprImage->picture = bodykit->IdString();
    if (sprLockedImage) {
        sprLockedImage->collection = sprImage->collection;
        sprLockedImage->picture = sprImage->picture;
    }

    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    ShowTerms(*bodykit, upgrades && upgrades->GetPurchasedBodykit(bodykit->Type(), bodykit->id));
}
