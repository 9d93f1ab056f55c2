#pragma once

#include <algorithm>
#include <optional>

#include "game/foundation/events/EventInfo_U.h"

// The contents of an event, by name. The last line of a record names the payload that its fields are sent in, in their order, and then its
// events. Sending the record with any other event doesn't compile, and neither does subscribing a handler that takes it.
//     struct Kill {
//         int victimId = 0, attackerId = 0;
//         ShellType shellType{};
//         EVENT_RECORD(Kill, EventInfo_III, TankKilled)
//     };
//     Dispatcher::Send(EventId::TankKilled, Kill{victimId, attackerId, shellType});
//     Dispatcher::Subscribe(EventId::TankKilled, this, &ZoomScreen::OnTankKilled);  // void OnTankKilled(const Kill& kill);
// `Of` reads the record from a payload, and returns none if the payload has another form.
#define EVENT_RECORD(Record, Payload, ...)                                              \
    static constexpr bool IsCarriedBy(EventId id) {                                     \
        using enum EventId;                                                             \
        constexpr EventId events[] = {__VA_ARGS__};                                     \
        static_assert(std::ranges::all_of(events, Payload::IsCarriedBy));               \
        return std::ranges::count(events, id) > 0;                                      \
    }                                                                                   \
    operator Payload() const {                                                          \
        return EventRecord::Write<Payload>(*this);                                      \
    }                                                                                   \
    static std::optional<Record> Of(EventInfo* info) {                                  \
        const auto* payload = info->As<Payload>();                                      \
        std::optional<Record> record(std::in_place);                                    \
        return payload && EventRecord::Read(*payload, *record) ? record : std::nullopt; \
    }

namespace EventRecord {
// Stands for a value of any type, to find out how many fields a record has. The conversion is only declared.
struct AnyField {
    template <class T>
    operator T() const;
};

// Calls `use` with all fields of a record, at most six. A record has as many fields as it can be initialised with values.
template <class Record, class Use>
auto WithFields(Record& record, const Use& use) {
    using R = std::remove_const_t<Record>;
    constexpr AnyField any;
    if constexpr (requires { R{any, any, any, any, any, any}; }) {
        auto& [a, b, c, d, e, f] = record;
        return use(a, b, c, d, e, f);
    } else if constexpr (requires { R{any, any, any, any, any}; }) {
        auto& [a, b, c, d, e] = record;
        return use(a, b, c, d, e);
    } else if constexpr (requires { R{any, any, any, any}; }) {
        auto& [a, b, c, d] = record;
        return use(a, b, c, d);
    } else if constexpr (requires { R{any, any, any}; }) {
        auto& [a, b, c] = record;
        return use(a, b, c);
    } else if constexpr (requires { R{any, any}; }) {
        auto& [a, b] = record;
        return use(a, b);
    } else {
        auto& [a] = record;
        return use(a);
    }
}

template <class Field>
using Sent = std::conditional_t<std::is_enum_v<Field>, int, Field>;

template <class Payload, class Record>
Payload Write(const Record& record) {
    return WithFields(record, []<class... Fields>(const Fields&... fields) {
        if constexpr (std::is_same_v<Payload, EventInfo_U>)
            return EventInfo_U({NetValue(Sent<Fields>(fields))...});
        else
            return Payload(Sent<Fields>(fields)...);
    });
}

template <class Payload, class Record>
bool Read(const Payload& payload, Record& record) {
    return WithFields(record, [&]<class... Fields>(Fields&... fields) {
        payload.ForFields([&](const auto&... values) { ((fields = static_cast<Fields>(values)), ...); });
        return true;
    });
}

// A list can hold anything, so the number and types of its values are checked here. In the other payloads they are fixed.
template <class Record>
bool Read(const EventInfo_U& list, Record& record) {
    return WithFields(record, [&]<class... Fields>(Fields&... fields) {
        size_t next = 0;
        const auto read = [&]<class Field>(Field& field) {
            const auto* value = list[next++].Get<Sent<Field>>();
            if (value) field = static_cast<Field>(*value);
            return value != nullptr;
        };
        return list.objects.size() == sizeof...(fields) && (read(fields) && ...);
    });
}
}
