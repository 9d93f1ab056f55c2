#include "game/vehicles/base/VehicleValue.h"

#include <algorithm>

#include "engine/math/Maths.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/vehicles/base/VehicleController.h"

std::span<const VehicleValue> VehicleValue::All() {
    using enum VehicleEffect::ParameterType;
    using enum Effects;
    using enum Negative;
    using Source = VehicleInfo::VehicleParameter;
    using Vehicle = VehicleController;
    static constexpr VehicleValue all[] = {
        // type, field, key, effects, changed, gainName, source, reportedAs, strongestBonus, negative
        {MaxArmor, &TankData::maxArmor, KeyForMaxArmor, ArePublished, &Vehicle::BoundArmor, {}, Source::Armor, "armor", 1, BecomesPositive},
        {Armor, &TankData::armor, KeyForHealth, ArePublished, &Vehicle::BoundArmor, "BaseArmor"},
        {Attack, &TankData::attack, KeyForAttack, ArePublished, {}, "BaseAttack", Source::Damage, "damage", 2.5f},
        {RocketAttack, &TankData::rocketAttack, KeyForRocketAttack, DoNothing, {}, {}, Source::RocketDamage, "rocketDamage"},
        {RoF, &TankData::rof, KeyForRoF, ArePublished, {}, "BaseROF", Source::RoF, "rof", 2, BecomesZero},
        {IRCMRoF, &TankData::ircmRof, KeyForIRCMRoF, StayHere, {}, {}, Source::IRCMRoF, "ircmRof", 1, BecomesZero},
        {Speed, &TankData::speed, KeyForSpeed, ArePublished, &Vehicle::OnMaxSpeedChanged, "BaseSpeed", Source::Speed, "speed", 1.4f,
         BecomesPositive},
        {Regeneration, &TankData::regeneration, KeyForRegen, StayHere, &Vehicle::RestartRegeneration},
        {Shield, &TankData::shield, KeyForShield, StayHere},
        {TakenDamageRatio, &TankData::takenDamageRatio, KeyForDamageRatio, ArePublished, {}, "TakenDamageRatio"}};
    return all;
}

const VehicleValue* VehicleValue::Of(VehicleEffect::ParameterType type) {
    const auto found = std::ranges::find(All(), type, &VehicleValue::type);
    return found == All().end() ? nullptr : &*found;
}

const VehicleValue* VehicleValue::Published(std::string_view key) {
    const auto found = std::ranges::find(All(), key, &VehicleValue::key);
    return found == All().end() ? nullptr : &*found;
}

double VehicleValue::Get(const TankData& data) const {
    return std::visit([&](auto member) -> double { return data.*member; }, field);
}

void VehicleValue::Set(TankData& data, double value) const {
    if (const auto whole = std::get_if<int TankData::*>(&field))
        data.*(*whole) = TruncateToInt(value);
    else
        data.*std::get<float TankData::*>(field) = float(value);
}

NetValue VehicleValue::ToNet(const TankData& data) const {
    return std::visit([&](auto member) -> NetValue { return data.*member; }, field);
}

double VehicleValue::FromNet(const NetValue& value) const {
    if (IsWhole()) return value.As<int>();
    return value.As<float>();
}
