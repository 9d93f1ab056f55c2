#include "game/options/GameDataSales.h"

#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameData.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"

namespace {
// The largest running discount on something that the player can still buy, or 0.
template <class Catalogue, class IsOwned>
int MaxDiscount(const Catalogue& catalogue, const IsOwned& isOwned) {
    int most = 0;
    for (auto& [id, item] : catalogue)
        if (item->HasActiveDiscount() && !isOwned(*item)) most = std::max(most, item->DiscountVal());
    return most;
}

// The upgrades of the vehicle that is installed for battle.
const VehicleUpgrades* Upgrades() {
    auto& vehicle = ProfileInfo::InstalledUserVehicle;
    return vehicle && vehicle->Upgrades ? &*vehicle->Upgrades : nullptr;
}

bool IsOfferIn(ProfileInfo::PriceCurrency currency) {
    for (const BankOffer& offer : GameData::bankOffers)
        if (offer.Price && offer.Price->currency == currency) return true;
    return false;
}
}

int GameDataSales::MaxVehicleDiscount() {
    return MaxDiscount(GameData::vehicleInfos, [](auto& vehicle) {
        const bool isGift = vehicle.id == GameData::CurGameFreeVehicleId();  // which is never sold
        return vehicle.IsPurchased() || isGift || vehicle.isComingSoon;
    });
}
int GameDataSales::MaxPatternDiscount() {
    return MaxDiscount(GameData::patternInfos,
                       [upgrades = Upgrades()](auto& item) { return upgrades && upgrades->OwnedCamouflages().contains(item.id); });
}
int GameDataSales::MaxDecalDiscount() {
    return MaxDiscount(GameData::decalInfos,
                       [upgrades = Upgrades()](auto& item) { return upgrades && upgrades->OwnedDecals().contains(item.id); });
}
int GameDataSales::MaxConsumableKitsDiscount() {
    if (!GameData::isConsumableEnabled) return 0;
    return MaxDiscount(GameData::consumableKitInfos, [](auto&) { return false; });
}

// An active discount is never 0.
bool GameDataSales::IsVehicleSaleGoing() {
    return MaxVehicleDiscount() > 0;
}
bool GameDataSales::IsPatternSaleGoing() {
    return MaxPatternDiscount() > 0;
}
bool GameDataSales::IsDecalSaleGoing() {
    return MaxDecalDiscount() > 0;
}
bool GameDataSales::IsConsumableKitsSaleGoing() {
    return MaxConsumableKitsDiscount() > 0;
}

bool GameDataSales::IsSilverSaleGoing() {
    return IsOfferIn(ProfileInfo::PriceCurrency::Silver);
}
bool GameDataSales::IsGoldSaleGoing() {
    return IsOfferIn(ProfileInfo::PriceCurrency::Gold);
}
bool GameDataSales::IsCurrencySaleGoing() {
    return IsSilverSaleGoing() || IsGoldSaleGoing();
}
bool GameDataSales::IsVipSaleGoing() {
    return !GameData::vipOffers.empty();
}

bool GameDataSales::IsSaleGoing() {
    return IsVehicleSaleGoing() || IsPatternSaleGoing() || IsDecalSaleGoing() || IsCurrencySaleGoing() || IsVipSaleGoing() ||
           IsConsumableKitsSaleGoing();
}
