#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/bonuses/BonusChances.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/catalogue/ModuleType.h"
#include "game/link/catalogue/ShopItemType.h"

class JsonPrefs;
class Pattern;
enum class MapId;
struct ConsumableInfo;
struct ConsumableKitInfo;
struct DecalData;
struct IShopItemData;
struct MapInfo;
struct ModuleData;
struct PatternData;
struct PatternEntity;
struct VehicleInfo;

// The game server's catalogues, which are read with the options. Part of GameData.
struct GameDataCatalogues {
    using BonusChances = ::BonusChances;
    using BonusAmounts = ::BonusAmounts;

    // By id.
    static OrderedMap<int, Shared<VehicleInfo>> vehicleInfos;
    static OrderedMap<ModuleType, Shared<ModuleData>> moduleInfos;
    static OrderedMap<int, Shared<PatternData>> patternInfos;
    static OrderedMap<int, Shared<DecalData>> decalInfos;
    static OrderedMap<int, Shared<ConsumableInfo>> consumableInfos;
    static OrderedMap<int, Shared<ConsumableKitInfo>> consumableKitInfos;

    // The looks of the camouflages, from the content: as in their files, and ready to be painted. A camouflage without one isn't on sale.
    static OrderedMap<int, Shared<PatternEntity>> patternEntities;
    static OrderedMap<int, Shared<Pattern>> patternTextureParams;

    // In the order of the shops.
    static std::vector<Shared<VehicleInfo>> vehiclesSortedByPosition;
    static std::vector<Shared<PatternData>> patternsSortedByPosition;
    static std::vector<Shared<DecalData>> decalsSortedByPosition;
    static std::vector<Shared<IShopItemData>> GetShopItems(ShopItemType type);  // vehicles, patterns or decals

    // Tiers of a module's delivery: how long it takes, and what it costs to finish it at once.
    static std::vector<float> moduleInventionTimes;                  // minutes
    static std::vector<float> moduleSpeedupPrices;                   // gold
    static std::optional<int> GetQuickDeliveryPrice(float minutes);  // none if the tiers are missing: then it can't be bought

    static OrderedMap<MapId, Shared<MapInfo>> allMapsDic;
    static OrderedMap<MapId, Shared<MapInfo>> availableMapsDic;  // open to the player
    static void UpdateAvailableMaps();
    static MapId GetTutorialMapId();

    static inline float FreeVehicleCamoGain = 0;  // percent of damage that the gift vehicle's camouflage adds
    static inline BonusChances BonusChancesData;
    static BonusAmounts BonusAmountsData;

protected:
    static void LoadCatalogues(const JsonPrefs& options);
    static void LoadSpecialCountries(const Json* list);  // whose players get teams of their own
};
