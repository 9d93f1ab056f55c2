#include "game/link/catalogue/GameDataCatalogues.h"

#include <cmath>

#include "engine/content/ContentManifest.h"
#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/CatalogueReader.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

OrderedMap<int, Shared<VehicleInfo>> GameData::vehicleInfos;
OrderedMap<ModuleType, Shared<ModuleData>> GameData::moduleInfos;
OrderedMap<int, Shared<PatternData>> GameData::patternInfos;
OrderedMap<int, Shared<DecalData>> GameData::decalInfos;
OrderedMap<std::string, Shared<BravikProduct>> GameData::productCatalog;
std::vector<Shared<VehicleInfo>> GameData::vehiclesSortedByPosition;
std::vector<Shared<PatternData>> GameData::patternsSortedByPosition;
std::vector<Shared<DecalData>> GameData::decalsSortedByPosition;
OrderedMap<MapId, Shared<MapInfo>> GameData::allMapsDic, GameData::availableMapsDic;

using namespace CatalogueReader;

namespace {
// A repeated id replaces the earlier record.
template <class Record>
void Fill(OrderedMap<int, Shared<Record>>& table, const Json& list) {
    for (const Json& one : list) {
        auto record = Shared<Record>::Make(JsonPrefs(one));
        table[record->id] = record;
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
    const JsonPrefs modules(options.ValueObjectDict("TanksData/modules/0"));  // the list's only entry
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

void GameData::LoadCatalogues(const JsonPrefs& options) {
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
        // LoadingPatterns.cpp fills patternsSortedByPosition, once the patterns' pictures have been loaded.
    }
    if (const Json* list = FindList(options, "decals", "No decals info presented in data received from server!",
                                    "Invalid decals info format in server data")) {
        Fill(decalInfos, *list);
        AttachDiscounts(decalInfos, options, "DecalOffers");
        decalsSortedByPosition = SortedByPosition(decalInfos);
    }
}

std::vector<Shared<IShopItemData>> GameData::GetShopItems(ShopItemType type) {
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
std::optional<int> GameData::GetQuickDeliveryPrice(float minutes) {
    const size_t tiers = std::min(moduleInventionTimes.size(), moduleSpeedupPrices.size());
    size_t tier = 0;
    while (tier + 1 < tiers && moduleInventionTimes[tier] < minutes) ++tier;
    if (tier >= tiers || !(moduleInventionTimes[tier] > 0)) return {};

    const float price = moduleSpeedupPrices[tier] / moduleInventionTimes[tier] * minutes;
    return tier + 1 < tiers ? std::max(1, int(std::ceil(price))) : RoundToInt(price);
}

void GameData::UpdateAvailableMaps() {
    availableMapsDic.clear();
    for (auto& [id, map] : allMapsDic)
        if (id != MapId::random_map && map->isEnabled && map->IsAvailableByLevel()) availableMapsDic[id] = map;
}

MapId GameData::GetTutorialMapId() {
    for (auto& [id, map] : allMapsDic)
        if (map->isTutorialMap) return id;
    Log::Error("Tutorial map not found!!!");
    return availableMapsDic.empty() ? MapId{} : availableMapsDic.begin()->first;
}

// A game server that was updated may list maps that only newer games have. A map that isn't enabled is only announced, and needs no scene.
static bool HasScene(MapId map) {
    const auto bundles = ContentBundles::ContentBundleManager::ContentBundleManifestObject;
    return !bundles || map == MapId::random_map || bundles->Find(HelpTools::GameBundle(ToString(map)));
}

void GameData::ReadMaps(const JsonPrefs& options) {
    allMapsDic.clear();
    int order = 0;
    for (const Json& one : options.ValueObjectList("Maps")) {
        auto map = Shared<MapInfo>::Make(one, order++);
        if (map->isEnabled && !HasScene(map->id)) continue;
        allMapsDic[map->id] = map;
    }
    UpdateAvailableMaps();
}

void GameData::ReadProducts(const JsonPrefs& options) {
    for (const Json& one : options.ValueObjectList("DonateCatalog")) {
        auto product = Shared<BravikProduct>::Make(JsonPrefs(one));
        if (product->ID.empty() || productCatalog.contains(product->ID)) {
            Log::Error("A product without an id of its own is left out: '" + product->ID + "'");
            continue;
        }
        productCatalog[product->ID] = product;
    }
}
