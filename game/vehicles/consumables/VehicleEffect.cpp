#include "game/vehicles/consumables/VehicleEffect.h"

#include <cmath>

#include "engine/net/RealtimeClient.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
std::string IconOf(int consumableId) {
    const auto info = ConsumableInfo::GetInfo(consumableId);
    return info ? info->icon : "";
}
}

VehicleEffect::VehicleEffect(int id, ParameterType type, ModifierType modType, float modValue, float duration, double startTime,
                             BonusType source, IEIcon icon, int consumableId)
    : duration(duration),
      source(source),
      icon(icon),
      modifierValue(modValue),
      modType(modType),
      type(type),
      consumableId(consumableId),
      id(id > 0 ? id : GetNewId()),
      iconName(IconOf(consumableId)),
      startTime(startTime),
      endTime(startTime + duration) {}

VehicleEffect::VehicleEffect(const Json& dict, BonusType source, int consumableId)
    : duration(CollectionExtensions::ExtractOrDefault(dict, "duration", 10.f)),
      source(source),
      modifierValue(CollectionExtensions::ExtractOrDefault<float>(dict, "value")),
      modType(CollectionExtensions::ExtractOrDefault(dict, "modifier", ModifierType::Sum)),
      type(CollectionExtensions::ExtractOrDefault(dict, "parameter", ParameterType::None)),
      consumableId(consumableId),
      iconName(IconOf(consumableId)) {}

void VehicleEffect::NoteId(int id) {
    constexpr int highest = 1'000'000'000;  // another player names it, and the count must not run over
    if (id < highest) currentId = std::max(currentId, id);
}

std::string VehicleEffect::IconName() const {
    return iconName.empty() ? ::ToString(icon) : iconName;
}

int VehicleEffect::UI_Id() const {
    return source == BonusType::Consumable ? consumableId + 1000 : static_cast<int>(type);
}

void VehicleEffect::StartTime(double value) {
    startTime = value;
    endTime = startTime + duration;
}

void VehicleEffect::Duration(float value) {
    duration = value;
    endTime = startTime + duration;
}

float VehicleEffect::Remain() const {
    return static_cast<float>(std::max(0.0, endTime - Realtime().Time()));
}

VehicleEffect::ParameterType VehicleEffect::ConvertToParameterType(PowerParameterType power) {
    switch (power) {
        case PowerParameterType::None:
            return ParameterType::None;
        case PowerParameterType::Armor:
            return ParameterType::Armor;
        case PowerParameterType::Damage:
            return ParameterType::Attack;
        case PowerParameterType::RoF:
            return ParameterType::RoF;
        case PowerParameterType::Speed:
            return ParameterType::Speed;
        case PowerParameterType::RocketDamage:
            return ParameterType::RocketAttack;
        case PowerParameterType::IRCMRoF:
            return ParameterType::IRCMRoF;
        default:
            DT::LogError("Cannot convert {0} to any VehicleEffect.ParameterType", power);
            return ParameterType::None;
    }
}

float VehicleEffect::GetAffectedValue(float value, bool inverted) {
    if (modType == ModifierType::Sum) return inverted ? value - modifierValue : value + modifierValue;
    const bool canBeUndone = modType == ModifierType::Product && modifierValue != 0;
    if (inverted) return canBeUndone ? value / modifierValue : storedValue;
    storedValue = value;
    return modType == ModifierType::Product ? value * modifierValue : modifierValue;
}

void VehicleEffect::ApplyToVehicle(const Ref<VehicleController>& vehicle, bool inverted) {
    // What it changes, and under which key the owner publishes that.
    std::string key;
    bool whole = true;
    switch (type) {
        case ParameterType::Armor:
            key = vehicle->KeyForHealth;
            break;
        case ParameterType::MaxArmor:
            key = vehicle->KeyForMaxArmor;
            break;
        case ParameterType::Attack:
            key = vehicle->KeyForAttack;
            break;
        case ParameterType::Regeneration:
            key = vehicle->KeyForRegen;
            break;
        case ParameterType::Shield:
            key = vehicle->KeyForShield;
            break;
        case ParameterType::Speed:
            key = vehicle->KeyForSpeed, whole = false;
            break;
        case ParameterType::RoF:
            key = vehicle->KeyForRoF, whole = false;
            break;
        case ParameterType::TakenDamageRatio:
            key = vehicle->KeyForDamageRatio, whole = false;
            break;
        case ParameterType::IRCMRoF:
            whole = false;
            break;
        default:
            return;
    }

    // A share of armour is one of the full armour, and stays.
    float value;
    if (type != ParameterType::Armor)
        value = GetAffectedValue(vehicle->GetParameterForCalc(type), inverted);
    else if (modType != ModifierType::Product)
        value = GetAffectedValue(vehicle->Armor(), inverted);
    else if (!inverted)
        value = vehicle->Armor() + std::trunc(GetAffectedValue(vehicle->MaxArmor(), false));
    else
        return;
    if (!std::isfinite(value)) return;

    vehicle->SetParameter(type, whole ? std::trunc(value) : value);
    if (!vehicle->IsMine()) return;
    if (type == ParameterType::Armor) return vehicle->PublishArmor();
    value = vehicle->GetParameterForCalc(type);
    vehicle->Publish(key, whole ? NetValue(static_cast<int>(value)) : NetValue(value));
}

std::string VehicleEffect::BonusString() const {
    // By how much the value changes, as a share; and what the texts call it.
    std::optional<float> change;
    std::string key = ::ToString(type);
    switch (type) {
        case ParameterType::Armor:
            change = modifierValue, key = "BaseArmor";
            break;
        case ParameterType::Attack:
            change = modifierValue - 1, key = "BaseAttack";
            break;
        case ParameterType::Speed:
            change = modifierValue - 1, key = "BaseSpeed";
            break;
        case ParameterType::RoF:
            change = modifierValue - 1, key = "BaseROF";
            break;
        case ParameterType::TakenDamageRatio:
            change = modifierValue - 1;
            break;
        default:
            break;
    }
    const std::string label = Localizer::ContainsKey(key) ? Localizer::GetText(key) : ::ToString(type);
    if (!change) return Localizer::GetText("lblWithValue", {label, "0%"});
    constexpr float noise = 0.001f;  // a float holds 1.2 as a little more, which isn't 21 %
    const int percent = static_cast<int>(std::ceil(std::abs(*change) * 100 - noise));
    return Localizer::GetText("lblWithValue", {label, Format("{0}{1}%", GetSignString(*change), percent)});
}

std::string VehicleEffect::ToString() const {
    return Format("Effect: type:{0}, modT={1}, modVal={2}, dur={3}, endTime={4}, Source={5}, ConsumableId={6}", type, modType,
                  modifierValue, duration, endTime, source, consumableId);
}
