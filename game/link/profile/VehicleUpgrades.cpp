/*
 * Keeps one vehicle's module levels, its module delivery and its rented bodykits, and converts
 * them from and to the profile's JSON. A delivery is described by the awaited module together with
 * its ready time; what remains of it is calculated from the clock at each call, and the progress,
 * price and text all derive from that. A bodykit counts as mounted only while its id is also among
 * the owned ones, so removing a rental takes it off the vehicle without touching the chosen id.
 */
#include "game/link/profile/VehicleUpgrades.h"

#include <cmath>

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/ClockTexts.h"
#include "game/options/GameDataClock.h"

namespace {
Shared<VehicleInfo> InfoOf(int vehicleId) {
    return CollectionExtensions::GetValueOrDefault(GameData::vehicleInfos, vehicleId);
}

// An unknown vehicle or module has the maximum 0, so IsModuleUpgradedMaximally is true for it.
int MaxLevel(int vehicleId, ModuleType type) {
    const auto info = InfoOf(vehicleId);
    if (!info) return 0;
    const auto found = info->moduleUpgradesMaxLevel.find(type);
    return found == info->moduleUpgradesMaxLevel.end() ? 0 : found->second;
}

// Keyed by the id inside each entry. If an id occurs twice, the later entry replaces the earlier.
template <class Purchased>
std::map<int, Purchased> ReadOwned(const Json& list) {
    std::map<int, Purchased> owned;
    for (const Json& one : list) {
        const auto purchased = PurchasedPattern::FromDictionary<Purchased>(one);
        owned[purchased.id] = purchased;
    }
    return owned;
}

template <class Purchased>
Json WriteOwned(const std::map<int, Purchased>& owned) {
    // Starts as an array, so that no rentals are written as an empty list.
    Json list = Json::array();
    for (auto& [id, purchased] : owned) list.push_back(purchased.ToDictionary());
    return list;
}
}

VehicleUpgrades VehicleUpgrades::GetFullModuleUpgrades(int vehicleId) {
    VehicleUpgrades full(vehicleId);
    // An unknown vehicle keeps the default levels of 0.
    if (const auto info = InfoOf(vehicleId)) full.moduleLevels = info->moduleUpgradesMaxLevel;
    return full;
}

VehicleUpgrades VehicleUpgrades::FromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    VehicleUpgrades upgrades;
    prefs.Read("tankId", upgrades.vehicleId);
    prefs.Read("battlesCount", upgrades.battlesCount);
    HelpTools::TryParseToEnum(prefs.ValueString("awaitedModule"), upgrades.awaitedModule, ModuleType::None);
    prefs.Read("moduleReadyTime", upgrades.moduleReadyTime);
    prefs.Read("camouflageId", upgrades.camouflageId);
    prefs.Read("decalId", upgrades.decalId);
    upgrades.ownedCamouflages = ReadOwned<PurchasedPattern>(prefs.ValueObjectList("ownedCamouflages"));
    upgrades.ownedDecals = ReadOwned<PurchasedDecal>(prefs.ValueObjectList("ownedDecals"));

    // The default levels would otherwise remain for modules that the dictionary doesn't list.
    upgrades.moduleLevels.clear();
    for (auto& [name, value] : prefs.ValueObjectDict("moduleLevels").items()) {
        const auto type = FromString<ModuleType>(name);
        const auto level = FromJson<int>(value);
        // One unreadable entry is logged and left out; the others still count.
        if (type && level)
            upgrades.moduleLevels[*type] = *level;
        else
            Log::Warning("Can't parse module level: " + name + " - " + ToJsonString(value));
    }
    return upgrades;
}

Json VehicleUpgrades::ToDictionary() const {
    Json levels = Json::object();
    for (auto& [type, level] : moduleLevels) levels[ToString(type)] = level;
    // The ids come from the methods, not the fields, so a bodykit that is no longer owned is
    // written as 0. The ready time is written as the raw stamp, which is what FromDictionary reads
    // back.
    return {{"tankId", vehicleId},
            {"awaitedModule", ToString(awaitedModule)},
            {"moduleReadyTime", moduleReadyTime},
            {"camouflageId", CamouflageId()},
            {"decalId", DecalId()},
            {"battlesCount", battlesCount},
            {"ownedCamouflages", WriteOwned(ownedCamouflages)},
            {"ownedDecals", WriteOwned(ownedDecals)},
            {"moduleLevels", levels}};
}

int VehicleUpgrades::GetModuleLevel(ModuleType type) const {
    const auto found = moduleLevels.find(type);
    return found == moduleLevels.end() ? 0 : found->second;
}

bool VehicleUpgrades::IsModuleUpgradedMaximally(ModuleType type) const {
    return GetModuleLevel(type) >= MaxLevel(vehicleId, type);
}

// Looks only at the modules listed in moduleLevels; an empty list gives false.
bool VehicleUpgrades::IsAnyModuleCanBePurchasedOrDelivered() const {
    return std::any_of(moduleLevels.begin(), moduleLevels.end(), [&](auto& module) { return !IsModuleUpgradedMaximally(module.first); });
}

double VehicleUpgrades::ModuleReadyTime() const {
    // Zero means that no module is awaited, so it must stay 0 and not be shifted to Unix time like
    // a real stamp.
    return HelpTools::Approximately(moduleReadyTime, 0) ? 0 : moduleReadyTime + GameData::TIME_BUGFIX_1970_SECONDS;
}

long long VehicleUpgrades::ModuleReadyTimeCeiling() const {
    return static_cast<long long>(std::ceil(ModuleReadyTime()));
}

// Negative once the ready time has passed.
float VehicleUpgrades::ModuleDeliveryRemainingTimeInSecondsFloat() const {
    return float(moduleReadyTime - GameData::CurrentTimeStamp());
}

// Rounded up, so 0.2 seconds left still show as 1 and the display doesn't reach 0 early.
int VehicleUpgrades::ModuleDeliveryRemainingTimeInSecondsCeilingInt() const {
    return RoundToInt(std::ceil(ModuleDeliveryRemainingTimeInSecondsFloat()));
}

// Both conditions are needed: awaitedModule can still be set after the ready time has passed.
bool VehicleUpgrades::IsWaitingForAnyModule() const {
    return awaitedModule != ModuleType::None && ModuleDeliveryRemainingTimeInSecondsFloat() > 0;
}

bool VehicleUpgrades::IsWaitingForNeededModule(ModuleType type) const {
    return type == awaitedModule && ModuleDeliveryRemainingTimeInSecondsFloat() > 0;
}

// The level before delivery is the index of the whole delivery time, so a first upgrade, from
// level 0, uses entry 0. With 15 of 60 minutes left the result is 0.25. A level beyond the list
// gives 0 and avoids a division by zero.
float VehicleUpgrades::AwaitedModuleDeliveryProgress() const {
    const auto level = size_t(std::max(0, AwaitedModuleLevel()));
    const float whole = level < GameData::moduleInventionTimes.size() ? GameData::moduleInventionTimes[level] : 0;  // minutes
    return whole > 0 ? ModuleDeliveryRemainingTimeInMinutes() / whole : 0;
}

std::optional<ProfileInfo::Price> VehicleUpgrades::GetQuickDeliveryPrice() const {
    // A price of 0 means nothing to speed up, while an empty result means that the catalogue gives
    // no price for the remaining time.
    if (!IsWaitingForAnyModule()) return ProfileInfo::Price::Gold(0);
    const auto gold = GameData::GetQuickDeliveryPrice(ModuleDeliveryRemainingTimeInMinutes());
    return gold ? std::optional(ProfileInfo::Price::Gold(*gold)) : std::nullopt;
}

std::string VehicleUpgrades::GetRemainingTimeString() const {
    return IsWaitingForAnyModule() ? Clock::GetTimerString(ModuleDeliveryRemainingTimeInSecondsCeilingInt()) : "";
}

// The pointer leads into this object's map. Adding other rentals leaves it valid; erasing the
// entry or destroying this object doesn't.
const PurchasedPattern* VehicleUpgrades::GetPurchasedBodykit(ShopItemType type, int id) const {
    const auto find = [id](auto& owned) -> const PurchasedPattern* {
        const auto found = owned.find(id);
        return found == owned.end() ? nullptr : &found->second;
    };
    if (type == ShopItemType::Decal) return find(ownedDecals);
    if (type == ShopItemType::Pattern) return find(ownedCamouflages);
    return nullptr;
}

void VehicleUpgrades::SetCamouflageById(int id) {
    camouflageId = id;
    const auto onSale = GameData::patternInfos.find(id);
    // try_emplace leaves an existing rental as it is, so choosing an owned camouflage again
    // doesn't extend its time. An id that is neither owned nor in the catalogue is stored, but
    // CamouflageId reports 0 for it.
    if (id >= 1 && onSale != GameData::patternInfos.end()) ownedCamouflages.try_emplace(id, onSale->second->ToPurchased());
}

void VehicleUpgrades::SetDecalById(int id) {
    decalId = id;
    const auto onSale = GameData::decalInfos.find(id);  // no decal has the id 0, so 0 rents nothing
    if (id >= 0 && onSale != GameData::decalInfos.end()) ownedDecals.try_emplace(id, onSale->second->ToPurchased());
}
