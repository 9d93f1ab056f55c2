#include "game/vehicles/consumables/ConsumableInfo.h"

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/catalogue/CatalogueReader.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/consumables/ItemKinds.h"

using namespace CollectionExtensions;

ConsumableInfo::ConsumableInfo(const Json& dict) {
    // Missing fields are only logged, and the rest of the record is used.
    bool isComplete = true;
    const auto read = [&](const char* key, auto& to) { isComplete &= Extract(dict, key, to); };
    read("id", id);
    read("position", position);
    read("name", name);
    read("isHidden", isHidden);
    read("isVip", isVip);
    const Json* itsPrice = ExtractDictionary(dict, "price");
    isComplete &= itsPrice != nullptr;
    read("countToBuy", countToBuy);
    read("maxInBattle", maxInBattle);
    read("firstDelay", firstDelay);
    read("reloadTime", reloadTime);
    read("duration", duration);
    read("icon", icon);
    read("target", targetType);
    read("lifetime", lifetime);
    read("isSuperWeapon", isSuperWeapon);
    if (!isComplete) Log::Error("Hangar consumable parsing errors!!! consumable id = " + std::to_string(id));

    if (itsPrice) price = SimplePrice::FromDictionary(*itsPrice);
    if (const Json* list = ExtractList(dict, "effects", Optional)) effects = LoadEffects(*list, id, duration);
    templateName = ExtractOrDefault<std::string>(dict, "prefabName");
    if (const Json* item = ExtractDictionary(dict, "item")) ReadItem(*item);
}

void ConsumableInfo::ReadItem(const Json& item) {
    if (!ExtractOrDefault<bool>(item, "enabled")) return;
    radius = ExtractOrDefault<float>(item, "radius");
    range = ExtractOrDefault<float>(item, "range");
    activationTime = ExtractOrDefault<float>(item, "activationTime");
    activationRadius = ExtractOrDefault<float>(item, "activationRadius");
    powerContext = ExtractOrDefault<DamageCalcContext>(item, "context");
    powerParameter = VehicleEffect::ConvertToParameterType(ExtractOrDefault<VehicleEffect::PowerParameterType>(item, "parameter"));
    powerModifier = ExtractOrDefault<VehicleEffect::ModifierType>(item, "modifier");
    powerValue = ExtractOrDefault<float>(item, "value");
}

std::vector<VehicleEffect> ConsumableInfo::LoadEffects(const Json& list, int consumableId, float duration) {
    std::vector<VehicleEffect> effects;
    for (const Json& one : list) effects.emplace_back(one, BonusType::Consumable, consumableId).Duration(duration);
    return effects;
}

int ConsumableInfo::Power(float parameter) const {
    using enum VehicleEffect::ModifierType;
    return TruncateToInt(powerModifier == Fixed ? powerValue : powerModifier == Sum ? parameter + powerValue : parameter * powerValue);
}

std::string ConsumableInfo::GetIcon(bool withFrame) const {
    return withFrame ? icon + GameData::CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX : icon;
}

std::string ConsumableInfo::LocalizedDescription() const {
    std::string lines;
    for (const VehicleEffect& effect : effects) lines += (lines.empty() ? "" : "\n") + effect.BonusString();
    const std::string key = "ConsumableName_" + std::to_string(id);
    return Localizer::ContainsKey(key) ? Localizer::GetText(key, {lines}) : name;
}

int ConsumableInfo::Count() const {
    const auto owned = ProfileInfo::consumableInventory.find(id);
    return owned == ProfileInfo::consumableInventory.end() ? 0 : std::max(0, owned->second.count);
}

bool ConsumableInfo::IsAlive() const {
    return Count() > 0 && ProfileInfo::consumableInventory.at(id).deathTime > GameData::CurrentTimeStamp();
}

::SuperWeaponType ConsumableInfo::SuperWeaponType() const {
    return ItemKindOf(templateName).superWeapon;
}

bool ConsumableInfo::IsHealthKit() const {
    return effects.size() == 1 && effects[0].Type() == VehicleEffect::ParameterType::Armor;
}

bool ConsumableInfo::IsEnabledByVipStatus() const {
    return ProfileInfo::IsPlayerVIP() || !isVip;
}

bool ConsumableInfo::IsVip(int id) {
    const auto info = GetInfo(id);
    return info && info->isVip;
}

Shared<ConsumableInfo> ConsumableInfo::GetInfo(int id) {
    const auto found = GameData::consumableInfos.find(id);
    return found == GameData::consumableInfos.end() ? Shared<ConsumableInfo>() : found->second;
}

void GameData::ReadConsumables(const JsonPrefs& options) {
    if (const Json* list = CatalogueReader::FindList(options, "consumables", "No consumable info presented in data received from server!",
                                                     "Invalid consumable info format in server data"))
        for (const Json& one : *list) CatalogueReader::AddOnce(consumableInfos, Shared<ConsumableInfo>::Make(one), "consumable");
}
