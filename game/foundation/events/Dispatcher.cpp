#include "game/foundation/events/Dispatcher.h"

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/foundation/events/NetSerializersRegistration.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(Dispatcher, Component, eventsToLog, showEventSent)

static const NetSerializersRegistration<Dispatcher::NetEventAdapter> registration(65);  // other players' games know the type by this number

std::unordered_map<EventId, std::array<std::vector<Dispatcher::EventSubscribeHandler>, Dispatcher::PRIORITY_COUNT>> Dispatcher::handlers;

void Dispatcher::WhenWoken() {
    if (instance) return Destroy();
    instance = this;
#ifdef NDEBUG
    showEventSent = false;  // release builds log no events, whatever the scene says
#endif
}

void Dispatcher::Add(EventId id, const EventSubscribeHandler& handler, int order) {
    if (order < 0 || order >= PRIORITY_COUNT) return DT::LogError("Dispatcher: incorrect subscribe priority ({0})!", order);
    auto& list = handlers[id][order];
    // Handlers end with their owners, but stay in the list until they are removed here. That must not happen while events are being
    // delivered, or the next handler in the list would miss one.
    if (delivering == 0) std::erase_if(list, [](const EventSubscribeHandler& one) { return !one; });
    list.push_back(handler);
}

void Dispatcher::Remove(EventId id, const EventSubscribeHandler& handler) {
    const auto found = handlers.find(id);
    if (found == handlers.end()) return;
    for (auto& list : found->second)
        if (const auto place = std::find(list.begin(), list.end(), handler); place != list.end()) list.erase(place);
}

void Dispatcher::Deliver(EventId id, EventInfo&& info, EventTargetType target, int specificId) {
    const RealtimeClient& client = Realtime();
    switch (target) {
        case EventTargetType::Local:
            return SendLocalEvent(id, info);

        case EventTargetType::ToAll:
            SendLocalEvent(id, info);
            [[fallthrough]];
        case EventTargetType::ToOthers:
            return Raise(id, info, {.receivers = Receivers::Others});

        case EventTargetType::ToSpecific:
            if (specificId == client.LocalPlayerNumber()) return SendLocalEvent(id, info);
            // The room server decides who the master is when the event arrives there, so a master who has just taken over gets it.
            if (specificId == client.MasterNumber()) return Raise(id, info, {.receivers = Receivers::Master});
            return Raise(id, info, {.receivers = Receivers::Listed, .players = {specificId}});

        case EventTargetType::ToMaster:
            if (client.IsMaster()) return SendLocalEvent(id, info);
            return Raise(id, info, {.receivers = Receivers::Master});

        case EventTargetType::ToNoone:
            return;
    }
}

// Handlers may come and go during the delivery, and the loop uses the list as it is at each step. So if a handler unsubscribes itself,
// the next one in the same list misses this event. That is accepted: a handler that mustn't miss it needs another priority.
void Dispatcher::SendLocalEvent(EventId id, EventInfo& info) {
    if (IsLogged(id)) DT::Log("<color=green>Sending Event ({0}). EventInfo = {1} at {2}</color>", id, info.ToString(), Now::time);

    const auto found = handlers.find(id);
    if (found == handlers.end()) return;
    auto& lists = found->second;

    ++delivering;
    const Finally delivered{[] { --delivering; }};
    for (auto& list : lists) {
        for (size_t i = 0; i < list.size(); ++i) {
            const EventSubscribeHandler handler = list[i];  // a copy, because a new subscription may move the list
            try {
                handler(id, &info);
            } catch (const std::exception& error) {
                DT::LogError("Dispatcher event exception ({0}).\n{1}", id, error.what());
            }
            if (info.Cancelled()) return;
        }
    }
}

void Dispatcher::Raise(EventId id, EventInfo& info, const RaiseOptions& to) {
    // This only points to the caller's payload, which is turned into bytes before the call returns.
    Realtime().RaiseEvent(DISPATCHER_EVENT_CODE, NetEventAdapter{id, {std::shared_ptr<void>(), &info}}, to);
    if (!IsLogged(id)) return;
    if (to.receivers == Receivers::Others)
        DT::Log("<color=green>Sending Event TO OTHER CLIENTS: ({0}). EventInfo = {1}</color>", id, info.ToString());
    for (const int player : to.players)
        DT::Log("<color=green>Sending Event TO CLIENT#{0}: ({1}). EventInfo = {2} at {3}</color>", player, id, info.ToString(), Now::time);
}

void Dispatcher::Receive(const NetEventAdapter& event) {
    if (IsLogged(event.eventId)) DT::Log("FROM NETWORK:");
    SendLocalEvent(event.eventId, *event.eventInfo);
}

bool Dispatcher::IsLogged(EventId id) {
    return instance && instance->showEventSent &&
           std::find(instance->eventsToLog.begin(), instance->eventsToLog.end(), id) != instance->eventsToLog.end();
}

Bytes Dispatcher::NetEventAdapter::Serialize(const NetEventAdapter& event) {
    Bytes bytes;
    ByteWriter to(bytes);
    to.Int32(int(event.eventId));
    event.eventInfo->Serialize(to);
    return bytes;
}

std::optional<Dispatcher::NetEventAdapter> Dispatcher::NetEventAdapter::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    const int id = from.Int32();
    std::shared_ptr<EventInfo> info = EventInfo::CommonDeserialize(id, from);
    if (!info) return {};
    return NetEventAdapter{static_cast<EventId>(id), std::move(info)};
}
