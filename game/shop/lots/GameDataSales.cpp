/*
 * Reads the sales from the game server's options and answers which of them are on. ReadSales fills
 * the offer lists and the end time, and sets a timer if the sale repeats. Discounts on vehicles,
 * patterns, decals and kits come from the catalogues instead, which are walked again at each
 * question, so a purchase counts at once. Bank and VIP sales depend on whether their lists have a
 * fitting offer.
 */
#include "game/shop/lots/GameDataSales.h"

#include "game/battle/course/GameDataBattle.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"

namespace {
// The largest running discount on something that the player can still buy, or 0.
template <class Catalogue, class IsOwned>
int MaxDiscount(const Catalogue& catalogue, const IsOwned& isOwned) {
    int most = 0;
    // The activity check is needed because DiscountVal() also reports discounts that are over.
    // With 10%, 20% and an owned item at 30%, the result is 20.
    for (auto& [id, item] : catalogue)
        if (item->HasActiveDiscount() && !isOwned(*item)) most = std::max(most, item->DiscountVal());
    return most;
}

// The upgrades of the vehicle that is installed for battle.
const VehicleUpgrades* Upgrades() {
    auto& vehicle = ProfileInfo::InstalledUserVehicle;
    // Null if no vehicle is installed or it has no upgrades. The callers then treat no pattern or
    // decal as owned, so all running discounts count.
    return vehicle && vehicle->Upgrades ? &*vehicle->Upgrades : nullptr;
}

bool IsOfferIn(ProfileInfo::PriceCurrency currency) {
    // Offers without a price match no currency.
    for (const BankOffer& offer : GameData::bankOffers)
        if (offer.Price && offer.Price->currency == currency) return true;
    return false;
}
}

int GameData::MaxVehicleDiscount() {
    return MaxDiscount(GameData::vehicleInfos, [](auto& vehicle) {
        const bool isFree = vehicle.id == GameData::CurGameFreeVehicleId();  // which is never sold
        return vehicle.IsPurchased() || isFree || vehicle.isComingSoon;
    });
}
int GameData::MaxPatternDiscount() {
    // Ownership is judged by the installed vehicle alone, so a pattern owned only on another
    // vehicle still counts. Decals work the same way.
    return MaxDiscount(GameData::patternInfos,
                       [upgrades = Upgrades()](auto& item) { return upgrades && upgrades->OwnedCamouflages().contains(item.id); });
}
int GameData::MaxDecalDiscount() {
    return MaxDiscount(GameData::decalInfos,
                       [upgrades = Upgrades()](auto& item) { return upgrades && upgrades->OwnedDecals().contains(item.id); });
}
int GameData::MaxConsumableKitsDiscount() {
    if (!GameData::isConsumableEnabled) return 0;
    // No kit counts as owned, so each running kit discount counts.
    return MaxDiscount(GameData::consumableKitInfos, [](auto&) { return false; });
}

// An active discount is never 0.
bool GameData::IsVehicleSaleGoing() {
    return MaxVehicleDiscount() > 0;
}
bool GameData::IsPatternSaleGoing() {
    return MaxPatternDiscount() > 0;
}
bool GameData::IsDecalSaleGoing() {
    return MaxDecalDiscount() > 0;
}
bool GameData::IsConsumableKitsSaleGoing() {
    return MaxConsumableKitsDiscount() > 0;
}

bool GameData::IsSilverSaleGoing() {
    return IsOfferIn(ProfileInfo::PriceCurrency::Silver);
}
bool GameData::IsGoldSaleGoing() {
    return IsOfferIn(ProfileInfo::PriceCurrency::Gold);
}
bool GameData::IsCurrencySaleGoing() {
    return IsSilverSaleGoing() || IsGoldSaleGoing();
}
bool GameData::IsVipSaleGoing() {
    return !GameData::vipOffers.empty();
}

bool GameData::IsSaleGoing() {
    return IsVehicleSaleGoing() || IsPatternSaleGoing() || IsDecalSaleGoing() || IsCurrencySaleGoing() || IsVipSaleGoing() ||
           IsConsumableKitsSaleGoing();
}

// A product must be both listed and active. productCatalog therefore has to be filled before
// ReadSales runs, or all offers are dropped.
static bool IsSold(const std::string& productId) {
    const auto found = GameData::productCatalog.find(productId);
    return found != GameData::productCatalog.end() && found->second->IsActive;
}

// In whole days, turned into seconds at 86400 each. BeginSaleAgain needs it above 0, or its loop
// would never end.
static long long saleRepeatDays = 0;  // 0: the sale ends for good

// The same offers go on. What has gone with the old end is back when the hangar is next loaded.
static void BeginSaleAgain() {
    while (GameData::offersEndTime <= GameData::CorrectedCurrentTimeStamp()) GameData::offersEndTime += saleRepeatDays * 86400;
    // The end now lies in the future. With an end at 1000000, 7 days and a clock at 1700000, two
    // steps of 604800 lead to 2209600.
    BravikTimer::Subscribe(GameData::offersEndTime, &BeginSaleAgain);
}

void GameData::ReadSales(const JsonPrefs& options) {
    const JsonPrefs data(options.ValueObjectDict("DiscountOfferItems"));
    data.Read("endTime", offersEndTime);
    data.Read("repeatDays", saleRepeatDays);
    // The end time and the repeat interval must be read before this.
    if (saleRepeatDays > 0) BravikTimer::Subscribe(offersEndTime, &BeginSaleAgain);
    data.Read("isBlackFriday", isBlackFriday);
    newbieKitsAfterBattleShowingRate = options.ValueInt("Kits/kitsAfterBattleShowingRate");
    for (const Json& one : data.ValueObjectList("BankOffers"))
        if (const BankOffer offer{JsonPrefs(one)}; IsSold(offer.ID)) bankOffers.push_back(offer);
    for (const Json& one : data.ValueObjectList("VIPOffers"))
        if (const VIPOffer offer{JsonPrefs(one)}; IsSold(offer.ID) && offer.DurationDiff > 0) vipOffers.push_back(offer);
}
