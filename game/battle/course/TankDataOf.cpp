#include "game/battle/course/TankDataOf.h"

#include "game/foundation/tools/CollectionExtensions.h"

TankData TankDataOf(const VehicleInfo::Parameters& parameters) {
    using enum VehicleInfo::VehicleParameter;
    const auto value = [&](VehicleInfo::VehicleParameter parameter) {
        return CollectionExtensions::GetValueOrDefault(parameters, parameter);
    };
    TankData data;
    data.maxArmor = data.armor = static_cast<int>(value(Armor));
    data.attack = static_cast<int>(value(Damage));
    data.rocketAttack = static_cast<int>(value(RocketDamage));
    data.speed = value(Speed);
    data.rof = value(RoF);
    data.ircmRof = value(IRCMRoF);
    return data;
}
