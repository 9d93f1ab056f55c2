#pragma once

#include "game/foundation/events/EventInfo.h"
#include "game/vehicles/consumables/VehicleEffect.h"

// An effect on a player's vehicle. Its icon isn't sent: only that player's own device shows one, and it knows which.
struct EventInfo_IE : EventInfo {
    EventInfo_IE() = default;
    EventInfo_IE(int playerId, VehicleEffect effect) : playerId(playerId), effect(std::move(effect)) {}

    int playerId = 0;
    VehicleEffect effect;

    static constexpr bool IsCarriedBy(EventId id) { return HundredOf(id) == 1100; }
    std::string ToString() const override;
    void Serialize(ByteWriter& to) const override;
    void Deserialize(ByteReader& from) override;
};
