#include "game/options/GameDataCatalogues.h"

#include <cmath>

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/JsonPrefs.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

OrderedMap<int, Shared<VehicleInfo>> GameDataCatalogues::vehicleInfos;
OrderedMap<ModuleType, Shared<ModuleData>> GameDataCatalogues::moduleInfos;
OrderedMap<int, Shared<PatternData>> GameDataCatalogues::patternInfos;
OrderedMap<int, Shared<DecalData>> GameDataCatalogues::decalInfos;
OrderedMap<int, Shared<ConsumableInfo>> GameDataCatalogues::consumableInfos;
OrderedMap<int, Shared<ConsumableKitInfo>> GameDataCatalogues::consumableKitInfos;
OrderedMap<int, Shared<PatternEntity>> GameDataCatalogues::patternEntities;
OrderedMap<int, Shared<Pattern>> GameDataCatalogues::patternTextureParams;
std::vector<Shared<VehicleInfo>> GameDataCatalogues::vehiclesSortedByPosition;
std::vector<Shared<PatternData>> GameDataCatalogues::patternsSortedByPosition;
std::vector<Shared<DecalData>> GameDataCatalogues::decalsSortedByPosition;
std::vector<float> GameDataCatalogues::moduleInventionTimes, GameDataCatalogues::moduleSpeedupPrices;
OrderedMap<MapId, Shared<MapInfo>> GameDataCatalogues::allMapsDic, GameDataCatalogues::availableMapsDic;
BonusAmounts GameDataCatalogues::BonusAmountsData;

namespace {
// If a list is missing, or isn't a list, its table stays as it was.
const Json* FindList(const JsonPrefs& options, const std::string& key, const char* ifMissing, const char* ifNoList) {
    const Json* found = options.Value("TanksData/" + key);
    if (found && found->is_array()) return found;
    Log::Error(found ? ifNoList : ifMissing);
    return nullptr;
}

// A repeated id replaces the earlier record.
template <class Record>
void Fill(OrderedMap<int, Shared<Record>>& table, const Json& list) {
    for (const Json& one : list) {
        auto record = Shared<Record>::Make(JsonPrefs(one));
        table[record->id] = record;
    }
}

// Where ids must not repeat, the first record stays.
template <class Table, class Record>
void AddOnce(Table& table, const Shared<Record>& record, const char* kind) {
    if (table.contains(record->id))
        return Log::Error("A second " + std::string(kind) + " with the id " + std::to_string(record->id) + " is left out");
    table[record->id] = record;
}

template <class Record>
void AttachDiscounts(OrderedMap<int, Shared<Record>>& table, const JsonPrefs& options, const std::string& offers) {
    for (const Json& one : options.ValueObjectList("DiscountOfferItems/" + offers)) {
        const JsonPrefs discount(one);
        const auto found = table.find(discount.ValueInt("id", -1));
        if (found != table.end()) found->second->SetDiscount(Shared<Bravik::DiscountInfo>::Make(discount));
    }
}

template <class Record>
std::vector<Shared<Record>> SortedByPosition(const OrderedMap<int, Shared<Record>>& table) {
    const auto isBefore = [](const Shared<Record>& a, const Shared<Record>& b) { return a->position < b->position; };
    std::vector<Shared<Record>> sorted;
    for (auto& [id, record] : table) sorted.insert(std::upper_bound(sorted.begin(), sorted.end(), record, isBefore), record);
    return sorted;
}

void LoadModuleInfos(const JsonPrefs& options) {
    const JsonPrefs modules(options.ValueObjectDict("TanksData/modules/0"));
    for (const char* key : {"speedupPrices", "inventionTime", "cannonInfo", "armorInfo", "engineInfo", "tracksInfo", "reloaderInfo"})
        if (!modules.Contains(key)) return Log::Error("Invalid Module info format in server data");

    const auto numbers = [&](const char* key) {
        std::vector<float> values;
        for (const Json& one : modules.ValueObjectList(key)) values.push_back(FromJson<float>(one).value_or(0.f));
        return values;
    };
    GameData::moduleSpeedupPrices = numbers("speedupPrices");
    GameData::moduleInventionTimes = numbers("inventionTime");

    const std::pair<ModuleType, const char*> infos[] = {{ModuleType::Cannon, "cannonInfo"},
                                                        {ModuleType::Reloader, "reloaderInfo"},
                                                        {ModuleType::Armor, "armorInfo"},
                                                        {ModuleType::Engine, "engineInfo"},
                                                        {ModuleType::Tracks, "tracksInfo"}};
    GameData::moduleInfos.clear();
    for (auto& [type, key] : infos) GameData::moduleInfos[type] = Shared<ModuleData>::Make(JsonPrefs(modules.ValueObjectDict(key)));
}

void FindFreeVehicleCamoGain() {
    const int id = GameData::CurGameFreeVehicleCamoId();
    const auto found = GameData::patternInfos.find(id);
    if (found == GameData::patternInfos.end()) return Log::Warning("patternInfos doesn't contain free camo ID " + std::to_string(id));
    const bool firesRockets = GameData::IsGame(withMissiles);
    GameData::FreeVehicleCamoGain = std::round(100 * (firesRockets ? found->second->RocketDamage() : found->second->Damage()));
}
}

void GameDataCatalogues::LoadCatalogues(const JsonPrefs& options) {
    if (const Json* list = FindList(options, "tanks", "No Tanks info presented in data received from server!",
                                    "Invalid tanks info format in server data")) {
        Fill(vehicleInfos, *list);
        AttachDiscounts(vehicleInfos, options, "TankOffers");
        vehiclesSortedByPosition = SortedByPosition(vehicleInfos);
    }
    LoadModuleInfos(options);
    if (const Json* list = FindList(options, "patterns", "No patterns info presented in data received from server!",
                                    "Invalid patterns info format in server data")) {
        Fill(patternInfos, *list);
        AttachDiscounts(patternInfos, options, "PatternOffers");
        FindFreeVehicleCamoGain();
        // patternsSortedByPosition is filled once their looks have been loaded.
    }
    if (const Json* list = FindList(options, "decals", "No decals info presented in data received from server!",
                                    "Invalid decals info format in server data")) {
        Fill(decalInfos, *list);
        AttachDiscounts(decalInfos, options, "DecalOffers");
        decalsSortedByPosition = SortedByPosition(decalInfos);
    }
    if (const Json* list = FindList(options, "consumables", "No consumable info presented in data received from server!",
                                    "Invalid consumable info format in server data"))
        for (const Json& one : *list) AddOnce(consumableInfos, Shared<ConsumableInfo>::Make(one), "consumable");
    if (const Json* list = FindList(options, "kits", "No consumableKits info presented in data received from server!",
                                    "Invalid consKitsList info format in server data")) {
        for (const Json& one : *list) AddOnce(consumableKitInfos, Shared<ConsumableKitInfo>::Make(JsonPrefs(one)), "kit");
        AttachDiscounts(consumableKitInfos, options, "KitOffers");
    }
}

void GameDataCatalogues::LoadSpecialCountries(const Json* list) {
    if (!list) return Log::Error("Special countries list is null");
    std::set<std::string> countries;
    for (const Json& one : *list) countries.insert(Lowered(FromJson<std::string>(one).value_or("")));
    ProfileInfo::fromSpecialCountry = countries.contains(ProfileInfo::CountryCode());
    Matchmaking::MatchMaker::SetSpecialCountries(std::move(countries));
}

std::vector<Shared<IShopItemData>> GameDataCatalogues::GetShopItems(ShopItemType type) {
    switch (type) {
        case ShopItemType::Vehicle:
            return {vehiclesSortedByPosition.begin(), vehiclesSortedByPosition.end()};
        case ShopItemType::Pattern:
            return {patternsSortedByPosition.begin(), patternsSortedByPosition.end()};
        case ShopItemType::Decal:
            return {decalsSortedByPosition.begin(), decalsSortedByPosition.end()};
        default:
            return {};
    }
}

// The first tier that is long enough sets the price of a minute. The total is rounded up, but to the nearest number in the last tier, as on
// the game server.
std::optional<int> GameDataCatalogues::GetQuickDeliveryPrice(float minutes) {
    const size_t tiers = std::min(moduleInventionTimes.size(), moduleSpeedupPrices.size());
    size_t tier = 0;
    while (tier + 1 < tiers && moduleInventionTimes[tier] < minutes) ++tier;
    if (tier >= tiers || !(moduleInventionTimes[tier] > 0)) return {};

    const float price = moduleSpeedupPrices[tier] / moduleInventionTimes[tier] * minutes;
    return tier + 1 < tiers ? std::max(1, static_cast<int>(std::ceil(price))) : RoundToInt(price);
}

void GameDataCatalogues::UpdateAvailableMaps() {
    availableMapsDic.clear();
    for (auto& [id, map] : allMapsDic)
        if (id != MapId::random_map && map->isEnabled && map->IsAvailableByLevel()) availableMapsDic[id] = map;
}

MapId GameDataCatalogues::GetTutorialMapId() {
    for (auto& [id, map] : allMapsDic)
        if (map->isTutorialMap) return id;
    Log::Error("Tutorial map not found!!!");
    return availableMapsDic.empty() ? MapId{} : availableMapsDic.begin()->first;
}
