#pragma once

#include "engine/net/NetValue.h"
#include "game/foundation/events/EventInfo.h"

// A list of any values that can be sent. Reading a member as the wrong type throws, and so does reading one that doesn't exist.
struct EventInfo_U : EventInfo {
    EventInfo_U() = default;
    explicit EventInfo_U(NetValue::Array objects) : objects(std::move(objects)) {}

    NetValue::Array objects;
    static constexpr bool IsCarriedBy(EventId id) { return HundredOf(id) == 1500 || HundredOf(id) == 1600; }
    const NetValue& operator[](size_t index) const { return objects.at(index); }

    std::string ToString() const override;
    void Serialize(ByteWriter& to) const override;
    void Deserialize(ByteReader& from) override;
};
