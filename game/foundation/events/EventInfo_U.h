#pragma once

#include "engine/net/NetValue.h"
#include "game/foundation/events/EventInfo.h"

// A list of anything that can travel. Reading a member as another type throws, as does one that isn't there.
struct EventInfo_U : EventInfo {
    EventInfo_U() = default;
    explicit EventInfo_U(NetValue::Array objects) : objects(std::move(objects)) {}

    NetValue::Array objects;
    const NetValue& operator[](size_t index) const { return objects.at(index); }

    std::string ToString() const override;
    void Serialize(ByteWriter& to) const override;
    void Deserialize(ByteReader& from) override;
};
