#pragma once

#include <string>
#include <type_traits>
#include <utility>

#include "game/foundation/events/EventInfo.h"

// An event that carries these contents: a record, a payload as a whole, or a single value. It is made from a constant, and the compiler
// refuses an event that carries anything else. A function whose callers choose the event takes this, so that they are checked, too:
//     void TellBurst(EventOf<AimedBurst> id);
template <class Contents>
class EventOf {
public:
    consteval EventOf(EventId id) : id(id) {
        if (!IsCarriedBy(id)) ThisEventCarriesSomethingElse();
    }
    constexpr operator EventId() const { return id; }

private:
    static constexpr bool IsCarriedBy(EventId id) {
        if constexpr (std::is_same_v<Contents, bool>)
            return EventInfo_B::IsCarriedBy(id);
        else if constexpr (std::is_same_v<Contents, std::string>)
            return EventInfo_S::IsCarriedBy(id);
        else if constexpr (!std::is_class_v<Contents>)
            return EventInfo_I::IsCarriedBy(id);
        else
            return Contents::IsCarriedBy(id);
    }
    static void ThisEventCarriesSomethingElse();  // not constexpr, so a call of it can't be compiled

    EventId id;
};

namespace HandlerParameters {
template <class... Parameters>
struct List {
    using Event = EventId;
};
template <class Contents>
struct List<Contents> {
    using Event = EventOf<std::decay_t<Contents>>;
};

template <class R, class Owner, class... Parameters>
List<Parameters...> Of(R (Owner::*)(Parameters...));
template <class R, class Owner, class... Parameters>
List<Parameters...> Of(R (Owner::*)(Parameters...) const);
template <class R, class... Parameters>
List<Parameters...> Of(R (*)(Parameters...));
template <class Lambda>
auto Of(Lambda) -> decltype(Of(&Lambda::operator()));
}

// An event that carries what this handler takes. A handler that takes nothing, or (EventId, EventInfo*), fits any event, even one that is
// only chosen at run time.
template <class Handler>
using EventFor = typename decltype(HandlerParameters::Of(std::declval<Handler>()))::Event;
