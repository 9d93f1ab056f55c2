#include "game/shop/offers/NewbieVehicleKitInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/shop/offers/KitBehaviour.h"

SCENE_CLASS(NewbieVehicleKitInfoPage, NewbieKitInfoPage, vehicleKitPriceLabels, lblOneTimeOfferStarterPackDetails,
            vehicleKitDetails_Vehicle, vehicleKitDetails_PatternStats, vehicleKitDetails_DecalStats, vehicleKitDetails_VehicleImage,
            vehicleKitDetails_PatternImage, vehicleKitDetails_DecalImage)

using BankKits::Content;

void NewbieVehicleKitInfoPage::UpdateElements() {
    ShowPrice(BankKits::VehicleKit::PRODUCT_ID, vehicleKitPriceLabels, lblOneTimeOfferStarterPackDetails,
              /*detailsKey=*/"lblOneTimeOfferStarterPackDetails");
    const auto* kit = KitAs<BankKits::VehicleKit>();
    if (!kit) return;

    const auto vehicle = kit->Vehicle();
    vehicleKitDetails_Vehicle->object.Parent()->Active(bool(vehicle));
    if (vehicle) vehicleKitDetails_Vehicle->text = vehicle->vehicleName;
    BankKits::KitBehaviour::ShowVehicle(*kit, vehicleKitDetails_VehicleImage);

    const auto showBodykit = [kit](Content part, const auto& catalogue, TextMesh& stats, BaseSprite& image, const char* name) {
        stats.object.Parent()->Active(kit->Content.contains(part));
        if (!kit->Content.contains(part)) return;
        const auto found = catalogue.find(kit->Content.at(part));
        if (found == catalogue.end()) return DT::LogError("Can't show vehicle_kit's {0}!", name);
        stats.text = found->second->GetBonusesText();
        image.picture = found->second->IdString();
    };
    showBodykit(Content::Pattern, GameData::patternInfos, *vehicleKitDetails_PatternStats, *vehicleKitDetails_PatternImage, "camo");
    showBodykit(Content::Decal, GameData::decalInfos, *vehicleKitDetails_DecalStats, *vehicleKitDetails_DecalImage, "decal");
}
