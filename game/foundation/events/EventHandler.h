#pragma once

#include <optional>

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventInfo.h"

// Handles events. Its method, function or lambda may take the contents of the event, and isn't called if the payload has another form:
//     void OnTankKilled(const Kill& kill);  // a record, or a payload as a whole
//     void OnWindow(bool isOpen);           // an EventInfo_B; an int or enum stands for EventInfo_I, a std::string for EventInfo_S
// Otherwise it takes nothing, or (EventId, EventInfo*), where the payload is never null.
class EventHandler : public Handler<EventId, EventInfo*> {
public:
    using Handler::Handler;

    template <class T, class Owner, class Told>
    EventHandler(T* object, void (Owner::*method)(Told))
        : Handler(object, static_cast<Owner*>(object), method, Telling<Told>([=](Told told) { (object->*method)(told); })) {}
    template <class T, class Owner, class Told>
    EventHandler(const Ref<T>& object, void (Owner::*method)(Told)) : EventHandler(&*object, method) {}

    template <class Told>
    EventHandler(void (*function)(Told)) : Handler(nullptr, nullptr, function, Telling<Told>(function)) {}

    template <class F>
        requires(!std::is_invocable_v<F> && !std::is_invocable_v<F, EventId, EventInfo*>)
    EventHandler(const Tracked* lambdaOwner, F lambda) : Handler(lambdaOwner, Telling(std::function(std::move(lambda)))) {}

private:
    template <class Told>
    static auto Telling(std::function<void(Told)> call) {
        return [call = std::move(call)](EventId, EventInfo* info) {
            if (const auto told = Read<std::decay_t<Told>>(info)) call(*told);
        };
    }

    template <class Told>
    static auto Read(EventInfo* info) {
        static_assert(sizeof(Told) > 0, "include the header with the record of the event");
        const auto field = [&]<class Payload, class Field>(Field Payload::* field) {
            const auto* told = info->As<Payload>();
            return told ? std::optional(static_cast<Told>(told->*field)) : std::nullopt;
        };
        if constexpr (std::is_same_v<Told, bool>)
            return field(&EventInfo_B::bool1);
        else if constexpr (std::is_same_v<Told, std::string>)
            return field(&EventInfo_S::str1);
        else if constexpr (!std::is_class_v<Told>)
            return field(&EventInfo_I::int1);
        else if constexpr (std::is_base_of_v<EventInfo, Told>)
            return info->As<Told>();
        else
            return Told::Of(info);
    }
};
