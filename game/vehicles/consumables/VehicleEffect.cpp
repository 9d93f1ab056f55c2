#include "game/vehicles/consumables/VehicleEffect.h"

#include <algorithm>
#include <cmath>

#include "engine/net/RealtimeClient.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleValue.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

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
    constexpr int highest = 1'000'000'000;  // the id comes from another player, and the count must not overflow
    if (id < highest) currentId = std::max(currentId, id);
}

std::string VehicleEffect::IconName() const {
    return iconName.empty() ? ::ToString(icon) : iconName;
}

int VehicleEffect::UI_Id() const {
    constexpr int aboveAllTypes = 1000;
    return source == BonusType::Consumable ? consumableId + aboveAllTypes : int(type);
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
    return float(std::max(0.0, endTime - Realtime().Time()));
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
    if (inverted) return storedValue;  // dividing could give less than before, because whole values have lost their fraction
    storedValue = value;
    return modType == ModifierType::Product ? value * modifierValue : modifierValue;
}

void VehicleEffect::ApplyToVehicle(const Ref<VehicleController>& vehicle, bool inverted) {
    // 1. What it changes. Armour that was given as a share of the full armour isn't taken back.
    using enum VehicleValue::Effects;
    const VehicleValue* changed = VehicleValue::Of(type);
    const bool isArmor = type == ParameterType::Armor;
    if (!changed || changed->effects == DoNothing || (inverted && isArmor && modType == ModifierType::Product)) return;

    // 2. The new value.
    float value = isArmor ? AffectedArmor(*vehicle, inverted) : GetAffectedValue(vehicle->GetParameterForCalc(type), inverted);
    // Vehicles don't regenerate by themselves, so a product would be 0. Here it is a share of the full armour.
    if (type == ParameterType::Regeneration && modType == ModifierType::Product && !inverted)
        value = modifierValue * float(vehicle->MaxArmor());
    if (!std::isfinite(value)) return;
    vehicle->SetParameter(type, changed->IsWhole() ? std::trunc(value) : value);

    // 3. The others get the value that the vehicle has accepted, which its limits may have reduced.
    if (vehicle->IsMine() && changed->effects == ArePublished) vehicle->published->Publish(changed->key, changed->ToNet(*vehicle->data));
}

// A product gives a share of the full armour.
float VehicleEffect::AffectedArmor(VehicleController& vehicle, bool inverted) {
    if (modType != ModifierType::Product) return GetAffectedValue(vehicle.Armor(), inverted);
    return vehicle.Armor() + std::trunc(GetAffectedValue(vehicle.MaxArmor(), inverted));
}

std::string VehicleEffect::BonusString() const {
    const VehicleValue* value = VehicleValue::Of(type);
    const bool isShown = value && value->gainName;
    const std::string key = isShown ? value->gainName : ::ToString(type);
    const std::string label = Localizer::ContainsKey(key) ? Localizer::GetText(key) : ::ToString(type);
    // No player sees this: the texts of consumables with such effects describe them in words.
    if (!isShown) return Localizer::GetText("lblWithValue", {label, "0%"});
    const float change = type == ParameterType::Armor ? modifierValue : modifierValue - 1;  // armour has a share here, the others a factor
    constexpr float noise = 0.001f;  // a float holds 1.2 as slightly more, which must not become 21%
    const int percent = int(std::ceil(std::abs(change) * 100 - noise));
    return Localizer::GetText("lblWithValue", {label, Format("{0}{1}%", GetSignString(change), percent)});
}

std::string VehicleEffect::ToString() const {
    return Format("Effect: type:{0}, modT={1}, modVal={2}, dur={3}, endTime={4}, Source={5}, ConsumableId={6}", type, modType,
                  modifierValue, duration, endTime, source, consumableId);
}
