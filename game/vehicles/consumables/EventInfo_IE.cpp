#include "game/vehicles/consumables/EventInfo_IE.h"

static const bool isRegistered = EventInfo::Register<EventInfo_IE>();

std::string EventInfo_IE::ToString() const {
    return "EventInfo_IE";
}

void EventInfo_IE::Serialize(ByteWriter& to) const {
    to.Int32(playerId);
    to.Int32(effect.Id());
    to.Byte(uint8_t(effect.Type()));
    to.Byte(uint8_t(effect.ModType()));
    to.Float(effect.ModValue());
    to.Float(effect.Duration());
    to.Double(effect.StartTime());
    to.Byte(uint8_t(effect.Source()));
    to.Int32(effect.ConsumableId());
}

void EventInfo_IE::Deserialize(ByteReader& from) {
    playerId = from.Int32();
    const int id = from.Int32();
    const auto type = static_cast<VehicleEffect::ParameterType>(from.Byte());
    const auto modType = static_cast<VehicleEffect::ModifierType>(from.Byte());
    const float value = from.Float(), duration = from.Float();
    const double startTime = from.Double();
    const auto source = static_cast<BonusType>(from.Byte());
    effect = VehicleEffect(id, type, modType, value, duration, startTime, source, IEIcon::None, from.Int32());
}
