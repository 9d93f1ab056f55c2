#pragma once

#include "game/foundation/events/EventInfo.h"
#include "game/vehicles/consumables/VehicleEffect.h"

// A vehicle's player, and an effect for it. The effect's icon doesn't travel.
struct EventInfo_IE : EventInfo {
    EventInfo_IE() = default;
    EventInfo_IE(int int1, VehicleEffect effect) : int1(int1), effect(std::move(effect)) {}

    int int1 = 0;
    VehicleEffect effect;

    std::string ToString() const override;
    void Serialize(ByteWriter& to) const override;
    void Deserialize(ByteReader& from) override;
};
