#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/net/Bytes.h"
#include "game/foundation/events/EventId.h"

// The payload of an event. Most handlers take its contents directly: see EventHandler.h. Code that only has an EventInfo asks for the class
// that it expects, and gets null if it is another one:
//     if (auto* shown = info->As<EventInfo_B>(); shown && shown->bool1) Hide();
// The classes are named after their fields: I is an int, B a bool, D a double, S a text, V a vector. EventInfo_IE has a vehicle
// effect, and EventInfo_U a list of anything; both have headers of their own. An event with several values has a record that names
// them: see EventRecord.h.
struct EventInfo {
    virtual ~EventInfo() = default;

    template <class T>
    T* As() {
        return dynamic_cast<T*>(this);
    }

    // No further handler gets the event, not even one of the same priority.
    void CancelForNextPriority() { cancelled = true; }
    bool Cancelled() const { return cancelled; }

    virtual std::string ToString() const = 0;  // for the log
    virtual void Serialize(ByteWriter& to) const = 0;
    virtual void Deserialize(ByteReader& from) = 0;  // throws BadBytes

    // Reads the payload of an event with this number. Returns null, and logs an error, if no event has such a high number.
    static std::unique_ptr<EventInfo> CommonDeserialize(int id, ByteReader& from);

    // Events from 200 to 299 carry the same class of payload, and so on; this is 200 for them. Of those below 100, which carry nothing,
    // RewardedVideoClicked has a number, and belongs to the events from 100. So do numbers below 10, which no event has.
    static constexpr int HundredOf(EventId id) { return int(id) < 10 || id == EventId::RewardedVideoClicked ? 100 : int(id) / 100 * 100; }

    // Each class registers itself once, so that CommonDeserialize finds it:
    //     static const bool isRegistered = EventInfo::Register<EventInfo_IE>();
    template <class Payload>
    static bool Register() {
        Makers().push_back(
            [](EventId id) -> std::unique_ptr<EventInfo> { return Payload::IsCarriedBy(id) ? std::make_unique<Payload>() : nullptr; });
        return true;
    }

    static void SerializeVector3(ByteWriter& to, Vec3 v);
    static Vec3 DeserializeVector3(ByteReader& from);
    static void SerializeString(ByteWriter& to, const std::string& text);
    static std::string DeserializeString(ByteReader& from);

private:
    using Maker = std::unique_ptr<EventInfo> (*)(EventId);  // makes none for events that carry another class
    static std::vector<Maker>& Makers();

    bool cancelled = false;
};

// Begins with the number of the first event that carries this payload. `ForFields` passes all fields at once, to fill an event's record.
#define PAYLOAD(hundred, ...)                       \
    static constexpr bool IsCarriedBy(EventId id) { \
        return HundredOf(id) == hundred;            \
    }                                               \
    void ForFields(const auto& use) const {         \
        use(__VA_ARGS__);                           \
    }                                               \
    std::string ToString() const override;          \
    void Serialize(ByteWriter& to) const override;  \
    void Deserialize(ByteReader& from) override;

struct EventInfo_SimpleEvent : EventInfo {
    PAYLOAD(0)
};

struct EventInfo_I : EventInfo {
    EventInfo_I(int int1 = 0) : int1(int1) {}
    template <class Enum>
        requires std::is_enum_v<Enum>
    EventInfo_I(Enum value) : int1(int(value)) {}
    PAYLOAD(100, int1)
    int int1;
};

struct EventInfo_II : EventInfo {
    EventInfo_II(int int1 = 0, int int2 = 0) : int1(int1), int2(int2) {}
    PAYLOAD(200, int1, int2)
    int int1, int2;
};

struct EventInfo_III : EventInfo {
    EventInfo_III(int int1 = 0, int int2 = 0, int int3 = 0) : int1(int1), int2(int2), int3(int3) {}
    PAYLOAD(500, int1, int2, int3)
    int int1, int2, int3;
};

// Spare: no event carries it.
struct EventInfo_IIII : EventInfo {
    EventInfo_IIII(int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0) : int1(int1), int2(int2), int3(int3), int4(int4) {}
    PAYLOAD(800, int1, int2, int3, int4)
    int int1, int2, int3, int4;
};

// Spare: no event carries it.
struct EventInfo_IV : EventInfo {
    EventInfo_IV(int int1 = 0, Vec3 vector = {}) : int1(int1), vector(vector) {}
    PAYLOAD(400, int1, vector)
    int int1;
    Vec3 vector;
};

struct EventInfo_IIV : EventInfo {
    EventInfo_IIV(int int1 = 0, int int2 = 0, Vec3 vector = {}) : int1(int1), int2(int2), vector(vector) {}
    PAYLOAD(300, int1, int2, vector)
    int int1, int2;
    Vec3 vector;
};

struct EventInfo_IIIV : EventInfo {
    EventInfo_IIIV(int int1 = 0, int int2 = 0, int int3 = 0, Vec3 vector = {}) : int1(int1), int2(int2), int3(int3), vector(vector) {}
    PAYLOAD(600, int1, int2, int3, vector)
    int int1, int2, int3;
    Vec3 vector;
};

// Spare: no event carries it.
struct EventInfo_IIIIV : EventInfo {
    EventInfo_IIIIV(int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0, Vec3 vector = {})
        : int1(int1), int2(int2), int3(int3), int4(int4), vector(vector) {}
    PAYLOAD(1300, int1, int2, int3, int4, vector)
    int int1, int2, int3, int4;
    Vec3 vector;
};

struct EventInfo_S : EventInfo {
    EventInfo_S(std::string str1 = {}) : str1(std::move(str1)) {}
    PAYLOAD(700, str1)
    std::string str1;
};

struct EventInfo_B : EventInfo {
    EventInfo_B(bool bool1 = false) : bool1(bool1) {}
    PAYLOAD(900, bool1)
    bool bool1;
};

struct EventInfo_IB : EventInfo {
    EventInfo_IB(int int1 = 0, bool bool1 = false) : int1(int1), bool1(bool1) {}
    PAYLOAD(1200, int1, bool1)
    int int1;
    bool bool1;
};

struct EventInfo_IIB : EventInfo {
    EventInfo_IIB(int int1 = 0, int int2 = 0, bool bool1 = false) : int1(int1), int2(int2), bool1(bool1) {}
    PAYLOAD(1700, int1, int2, bool1)
    int int1, int2;
    bool bool1;
};

struct EventInfo_BIIII : EventInfo {
    EventInfo_BIIII(bool bool1 = false, int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0)
        : bool1(bool1), int1(int1), int2(int2), int3(int3), int4(int4) {}
    PAYLOAD(1400, bool1, int1, int2, int3, int4)
    bool bool1;
    int int1, int2, int3, int4;
};

// Spare: no event carries it.
struct EventInfo_IID : EventInfo {
    EventInfo_IID(int int1 = 0, int int2 = 0, double dbl1 = 0) : int1(int1), int2(int2), dbl1(dbl1) {}
    PAYLOAD(1000, int1, int2, dbl1)
    int int1, int2;
    double dbl1;
};

#undef PAYLOAD
