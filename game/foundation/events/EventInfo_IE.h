#pragma once

#include "game/foundation/events/EventInfo.h"
#include "game/vehicles/consumables/VehicleEffect.h"

// A vehicle's player, and an effect for it. The effect's icon doesn't travel.
struct EventInfo_IE : EventInfo {
    EventInfo_IE() = default;
    EventInfo_IE(int playerId, VehicleEffect effect) : playerId(playerId), effect(std::move(effect)) {}

    int playerId = 0;
    VehicleEffect effect;

    std::string ToString() const override;
    void Serialize(ByteWriter& to) const override;
    void Deserialize(ByteReader& from) override;
};
