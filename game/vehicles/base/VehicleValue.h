#pragma once

#include <ranges>
#include <span>
#include <string_view>
#include <variant>

#include "engine/net/NetValue.h"
#include "game/battle/course/TankData.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/vehicles/consumables/VehicleEffect.h"

class VehicleController;

// A value that decides how strong a vehicle is in battle, such as its speed. A new one needs a field in TankData, a name in
// VehicleEffect::ParameterType, and a row in the source file. Everything that treats all values alike reads these rows.
struct VehicleValue {
    // What becomes of effects on this value. StayHere: they aren't published, because each device works out the changed value by itself.
    enum class Effects { DoNothing, StayHere, ArePublished };
    // What a value below 0 becomes. None of today's catalogues has an effect that leads to one.
    enum class Negative { Stays, BecomesZero, BecomesPositive };

    VehicleEffect::ParameterType type;
    std::variant<int TankData::*, float TankData::*> field;
    const char* key;  // under which the vehicle's owner publishes it
    Effects effects;
    void (VehicleController::*changed)() = nullptr;  // called after each change
    const char* gainName = nullptr;                  // the key of its name in texts about what an effect gives; without one, they say 0%
    // The following are for values that come from the catalogue, which limits them, too.
    VehicleInfo::VehicleParameter source = VehicleInfo::VehicleParameter::None;
    const char* reportedAs = nullptr;  // its name in the report to the game server when a battle starts
    float strongestBonus = 1;          // the largest factor by which a bonus may multiply it
    Negative negative = Negative::Stays;

    static std::span<const VehicleValue> All();
    static auto FromCatalogue() { return All() | std::views::filter(&VehicleValue::IsFromCatalogue); }
    static const VehicleValue* Of(VehicleEffect::ParameterType type);  // null for None
    static const VehicleValue* Published(std::string_view key);        // null if the key means something else

    bool IsFromCatalogue() const { return source != VehicleInfo::VehicleParameter::None; }
    bool IsWhole() const { return field.index() == 0; }
    double Get(const TankData& data) const;
    void Set(TankData& data, double value) const;  // cuts off the fraction if the field is whole
    NetValue ToNet(const TankData& data) const;
    double FromNet(const NetValue& value) const;  // throws if it has another type
};
