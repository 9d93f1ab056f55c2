#pragma once

#include <optional>

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventInfo.h"

// Handles events. Its method, function or lambda may take the contents of the event, and isn't called if the payload has another form:
//     void OnTankKilled(const Kill& kill);  // a record, or a payload as a whole
//     void OnWindow(bool isOpen);           // an EventInfo_B; an int or enum stands for EventInfo_I, a std::string for EventInfo_S
// It may also take nothing, or (EventId, EventInfo*), where the payload is never null.
class EventHandler : public Handler<EventId, EventInfo*> {
public:
    using Handler::Handler;

    // The object is passed twice: the handler ends with it, and Unsubscribe finds the handler by it and the method.
    template <class T, class Owner, class Contents>
    EventHandler(T* object, void (Owner::*method)(Contents))
        : Handler(object, static_cast<Owner*>(object), method,
                  WithContents<Contents>([=](Contents contents) { (object->*method)(contents); })) {}
    template <class T, class Owner, class Contents>
    EventHandler(const Ref<T>& object, void (Owner::*method)(Contents)) : EventHandler(&*object, method) {}

    template <class Contents>
    EventHandler(void (*function)(Contents)) : Handler(nullptr, nullptr, function, WithContents<Contents>(function)) {}

    template <class F>
        requires(!std::is_invocable_v<F> && !std::is_invocable_v<F, EventId, EventInfo*>)
    EventHandler(const Tracked* lambdaOwner, F lambda) : EventHandler(lambdaOwner, std::function(std::move(lambda))) {}

private:
    template <class Contents>
    EventHandler(const Tracked* lambdaOwner, std::function<void(Contents)> lambda)
        : Handler(lambdaOwner, WithContents(std::move(lambda))) {}

    // Wraps a function that only takes the contents of an event.
    template <class Contents>
    static auto WithContents(std::function<void(Contents)> call) {
        return [call = std::move(call)](EventId, EventInfo* info) {
            if (const auto contents = Read<std::decay_t<Contents>>(info)) call(*contents);
        };
    }

    template <class Contents>
    static auto Read(EventInfo* info) {
        static_assert(sizeof(Contents) > 0, "include the header with the record of the event");
        const auto field = [&]<class Payload, class Field>(Field Payload::* field) {
            const auto* payload = info->As<Payload>();
            return payload ? std::optional(static_cast<Contents>(payload->*field)) : std::nullopt;
        };
        if constexpr (std::is_same_v<Contents, bool>)
            return field(&EventInfo_B::bool1);
        else if constexpr (std::is_same_v<Contents, std::string>)
            return field(&EventInfo_S::str1);
        else if constexpr (!std::is_class_v<Contents>)
            return field(&EventInfo_I::int1);
        else if constexpr (std::is_base_of_v<EventInfo, Contents>)
            return info->As<Contents>();
        else
            return Contents::Of(info);
    }
};
