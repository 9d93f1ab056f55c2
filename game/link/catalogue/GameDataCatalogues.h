#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/catalogue/ModuleType.h"
#include "game/link/catalogue/ShopItemType.h"

class JsonPrefs;
enum class MapId;
struct BravikProduct;
struct DecalData;
struct IShopItemData;
struct MapInfo;
struct ModuleData;
struct PatternData;
struct VehicleInfo;

// The game server's catalogues, which are read with the options.
namespace GameData {
// By id.
extern OrderedMap<int, Shared<VehicleInfo>> vehicleInfos;
extern OrderedMap<ModuleType, Shared<ModuleData>> moduleInfos;
extern OrderedMap<int, Shared<PatternData>> patternInfos;
extern OrderedMap<int, Shared<DecalData>> decalInfos;
extern OrderedMap<std::string, Shared<BravikProduct>> productCatalog;  // what is sold for real money

// In the order of the shops.
extern std::vector<Shared<VehicleInfo>> vehiclesSortedByPosition;
extern std::vector<Shared<PatternData>> patternsSortedByPosition;
extern std::vector<Shared<DecalData>> decalsSortedByPosition;
std::vector<Shared<IShopItemData>> GetShopItems(ShopItemType type);  // vehicles, patterns or decals

// Tiers of a module's delivery: how long it takes, and what it costs to finish it at once.
inline std::vector<float> moduleInventionTimes;           // minutes
inline std::vector<float> moduleSpeedupPrices;            // gold
std::optional<int> GetQuickDeliveryPrice(float minutes);  // none if the tiers are missing: then it can't be bought

extern OrderedMap<MapId, Shared<MapInfo>> allMapsDic;
extern OrderedMap<MapId, Shared<MapInfo>> availableMapsDic;  // open to the player
void UpdateAvailableMaps();
MapId GetTutorialMapId();

inline float FreeVehicleCamoGain = 0;  // percent of damage that the free vehicle's camouflage adds

void LoadCatalogues(const JsonPrefs& options);
void ReadMaps(const JsonPrefs& options);
void ReadProducts(const JsonPrefs& options);
}
