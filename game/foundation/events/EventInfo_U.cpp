#include "game/foundation/events/EventInfo_U.h"

static const bool isRegistered = EventInfo::Register<EventInfo_U>();

std::string EventInfo_U::ToString() const {
    return "EventInfo_U";
}

void EventInfo_U::Serialize(ByteWriter& to) const {
    NetValue(objects).Write(to);
}

void EventInfo_U::Deserialize(ByteReader& from) {
    const NetValue value = NetValue::Read(from);
    const auto* list = value.Get<NetValue::Array>();
    if (!list) throw BadBytes("not a list");
    objects = *list;
}
