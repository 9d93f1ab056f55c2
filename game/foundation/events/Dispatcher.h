#pragma once

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"
#include "game/foundation/events/EventHandler.h"
#include "game/foundation/events/EventOf.h"

struct RaiseOptions;

// Carries events between components that don't know each other, and to the other players of a battle.
//     Dispatcher::Subscribe(EventId::TankKilled, this, &ZoomScreen::OnTankKilled);  // void OnTankKilled(const Kill& kill);
//     Dispatcher::Subscribe({EventId::BattleEnd, EventId::BattleLeft}, this, &ZoomScreen::Hide);  // void Hide();
//     Dispatcher::Send(EventId::TankKilled, Kill{victimId, attackerId, shellType});
// None of these lines compiles with an event that carries something else: see EventOf.h.
// Send returns once every handler has run. Handlers may subscribe, unsubscribe and send meanwhile. Exceptions that they throw are logged.
class Dispatcher : public Component {
public:
    using EventSubscribeHandler = EventHandler;
    INNER_ENUM(EventTargetType, ToNoone, Local, ToAll, ToOthers, ToSpecific, ToMaster)

    // Handlers are called in this order: 0 first, 4 last. 0 and 1 have no names.
    static constexpr int PRIORITY_COUNT = 5, EARLY_PRIORITY = 2, NORMAL_PRIORITY = 3, LATE_PRIORITY = 4;
    static constexpr uint8_t DISPATCHER_EVENT_CODE = 1;  // the room server relays all events of this bus under one code

    static inline Ref<Dispatcher> instance;
    static bool HasInstance() { return bool(instance); }

    template <class Owner, class F>
    static void Subscribe(EventFor<F> id, const Owner& owner, F handler, int order = NORMAL_PRIORITY) {
        Add(id, {owner, std::move(handler)}, order);
    }
    template <class Owner, class F>
    static void Subscribe(std::initializer_list<EventFor<F>> ids, const Owner& owner, F handler, int order = NORMAL_PRIORITY) {
        for (const EventId id : ids) Add(id, {owner, handler}, order);
    }
    template <class F>
    static void Subscribe(EventFor<F> id, F function, int order = NORMAL_PRIORITY) {
        Add(id, function, order);
    }
    template <class... Handler>
    static void Unsubscribe(EventId id, const Handler&... handler) {
        Remove(id, {handler...});
    }

    // With `ToSpecific`, only the player with the number `specificId` gets the event. Other targets ignore that number.
    template <class Contents>
    static void Send(EventOf<std::remove_cvref_t<Contents>> id, Contents&& contents, EventTargetType target = EventTargetType::Local,
                     int specificId = 0) {
        Deliver(id, static_cast<EventInfo&&>(contents), target, specificId);
    }
    static void Send(EventOf<EventInfo_SimpleEvent> id, EventTargetType target = EventTargetType::Local, int specificId = 0) {
        Deliver(id, EventInfo_SimpleEvent(), target, specificId);
    }

    // An event on its way to another player.
    struct NetEventAdapter {
        EventId eventId{};
        std::shared_ptr<EventInfo> eventInfo;

        static Bytes Serialize(const NetEventAdapter& event);
        static std::optional<NetEventAdapter> Deserialize(ByteView bytes);
    };

    static void Receive(const NetEventAdapter& event);  // from another player, after `Gate` has admitted it

    // What the instance logs. It does nothing else: the bus also works without it.
    std::vector<EventId> eventsToLog;
    bool showEventSent = false;  // false: the list has no effect

    void WhenWoken() override;

private:
    static void Add(EventId id, const EventSubscribeHandler& handler, int order);
    static void Remove(EventId id, const EventSubscribeHandler& handler);
    static void Deliver(EventId id, EventInfo&& info, EventTargetType target, int specificId);
    static void SendLocalEvent(EventId id, EventInfo& info);
    static void Raise(EventId id, EventInfo& info, const RaiseOptions& to);
    static bool IsLogged(EventId id);

    static std::unordered_map<EventId, std::array<std::vector<EventSubscribeHandler>, PRIORITY_COUNT>> handlers;
    static inline int delivering = 0;  // how many events are being delivered now, because one may send another
};
