#include "game/foundation/events/EventInfo.h"

#include "game/foundation/tools/DT.h"

// How a field is sent. The byte orders are historical, and every version of the game has to keep them.
namespace {
template <class T>
struct Little {
    T& field;
};
template <class T>
struct Big {
    T& field;
};
template <class T>
struct AsInt {  // a bool in four bytes, little-endian
    T& field;
};
template <class T>
Little(T&) -> Little<T>;
template <class T>
Big(T&) -> Big<T>;
template <class T>
AsInt(T&) -> AsInt<T>;

void Write(ByteWriter& to, Little<const int> v) {
    to.Int32(v.field);
}
void Write(ByteWriter& to, Little<const bool> v) {
    to.Bool(v.field);
}
void Write(ByteWriter& to, Little<const double> v) {
    to.Double(v.field);
}
void Write(ByteWriter& to, Little<const Vec3> v) {
    EventInfo::SerializeVector3(to, v.field);
}
void Write(ByteWriter& to, Little<const std::string> v) {
    EventInfo::SerializeString(to, v.field);
}
void Write(ByteWriter& to, Big<const int> v) {
    to.Int32BigEndian(v.field);
}
void Write(ByteWriter& to, AsInt<const bool> v) {
    to.Int32(v.field);
}
void Write(ByteWriter& to, Big<const bool> v) {
    to.Int32BigEndian(v.field);
}

void Read(ByteReader& from, Little<int> v) {
    v.field = from.Int32();
}
void Read(ByteReader& from, Little<bool> v) {
    v.field = from.Bool();
}
void Read(ByteReader& from, Little<double> v) {
    v.field = from.Double();
}
void Read(ByteReader& from, Little<Vec3> v) {
    v.field = EventInfo::DeserializeVector3(from);
}
void Read(ByteReader& from, Little<std::string> v) {
    v.field = EventInfo::DeserializeString(from);
}
void Read(ByteReader& from, Big<int> v) {
    v.field = from.Int32BigEndian();
}
void Read(ByteReader& from, AsInt<bool> v) {
    v.field = from.Int32() != 0;
}
void Read(ByteReader& from, Big<bool> v) {
    v.field = from.Int32BigEndian() != 0;
}
}

#define TRAVELS(Type, ...)                                               \
    void Type::Serialize(ByteWriter& to) const {                         \
        [&](auto... fields) { (Write(to, fields), ...); }(__VA_ARGS__);  \
    }                                                                    \
    void Type::Deserialize(ByteReader& from) {                           \
        [&](auto... fields) { (Read(from, fields), ...); }(__VA_ARGS__); \
    }                                                                    \
    static const bool is##Type##Registered = EventInfo::Register<Type>();

TRAVELS(EventInfo_SimpleEvent)
TRAVELS(EventInfo_I, Little{int1})
TRAVELS(EventInfo_II, Big{int1}, Big{int2})
TRAVELS(EventInfo_IIV, Little{int1}, Little{int2}, Little{vector})
TRAVELS(EventInfo_IV, Little{int1}, Little{vector})
TRAVELS(EventInfo_III, Big{int1}, Big{int2}, Big{int3})
TRAVELS(EventInfo_IIIV, Little{int1}, Little{int2}, Little{int3}, Little{vector})
TRAVELS(EventInfo_S, Little{str1})
TRAVELS(EventInfo_IIII, Big{int1}, Big{int2}, Big{int3}, Big{int4})
TRAVELS(EventInfo_B, Little{bool1})
TRAVELS(EventInfo_IID, Big{int1}, Big{int2}, Little{dbl1})
TRAVELS(EventInfo_IB, Big{int1}, Big{bool1})
TRAVELS(EventInfo_IIIIV, Little{int1}, Little{int2}, Little{int3}, Little{int4}, Little{vector})
TRAVELS(EventInfo_BIIII, AsInt{bool1}, Little{int1}, Little{int2}, Little{int3}, Little{int4})
TRAVELS(EventInfo_IIB, Big{int1}, Big{int2}, Little{bool1})

std::string EventInfo_SimpleEvent::ToString() const {
    return "EventInfo_SimpleEvent";
}
std::string EventInfo_I::ToString() const {
    return Format("EventInfo_I: int1 = {0}", int1);
}
std::string EventInfo_II::ToString() const {
    return Format("EventInfo_II: int1 = {0}, int2 = {1}", int1, int2);
}
std::string EventInfo_III::ToString() const {
    return Format("EventInfo_III: int1 = {0}, int2 = {1}, int3 = {2}", int1, int2, int3);
}
std::string EventInfo_IIII::ToString() const {
    return Format("EventInfo_IIII: int1 = {0}, int2 = {1}, int3 = {2}, int4 = {3}", int1, int2, int3, int4);
}
std::string EventInfo_B::ToString() const {
    return Format("EventInfo_B: bool1 = {0}", bool1);
}
std::string EventInfo_IB::ToString() const {
    return Format("EventInfo_IB: int1 = {0}, bool1 = {1}", int1, bool1);
}
std::string EventInfo_IIB::ToString() const {
    return Format("EventInfo_IIB: int1 = {0}, int2 = {1}, bool1 = {2}", int1, int2, bool1);
}
std::string EventInfo_IV::ToString() const {
    return "EventInfo_IV";
}
std::string EventInfo_IIV::ToString() const {
    return "EventInfo_IIV";
}
std::string EventInfo_IIIV::ToString() const {
    return "EventInfo_IIIV";
}
std::string EventInfo_IIIIV::ToString() const {
    return "EventInfo_IIIIV";
}
std::string EventInfo_S::ToString() const {
    return "EventInfo_S";
}
std::string EventInfo_BIIII::ToString() const {
    return "EventInfo_BIIII";
}
std::string EventInfo_IID::ToString() const {
    return "EventInfo_IID";
}

std::vector<EventInfo::Maker>& EventInfo::Makers() {
    static std::vector<Maker> makers;
    return makers;
}

std::unique_ptr<EventInfo> EventInfo::CommonDeserialize(int id, ByteReader& from) {
    for (const Maker make : Makers()) {
        auto info = make(static_cast<EventId>(id));
        if (!info) continue;
        info->Deserialize(from);
        return info;
    }
    DT::LogError("Dispatcher: unknown event id ({0})", id);
    return {};
}

void EventInfo::SerializeVector3(ByteWriter& to, Vec3 v) {
    to.Float(v.x);
    to.Float(v.y);
    to.Float(v.z);
}

Vec3 EventInfo::DeserializeVector3(ByteReader& from) {
    const float x = from.Float(), y = from.Float(), z = from.Float();
    return {x, y, z};
}

void EventInfo::SerializeString(ByteWriter& to, const std::string& text) {
    to.Int32(int(text.size()));
    to.Raw({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

std::string EventInfo::DeserializeString(ByteReader& from) {
    const int length = from.Int32();
    if (length < 0) throw BadBytes("a text of negative length");
    const ByteView text = from.Take(size_t(length));
    return {text.begin(), text.end()};
}
