#include "engine/rooms/Rooms.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <set>
#include <utility>

#include "engine/device/Log.h"
#include "engine/device/LogQuota.h"
#include "engine/device/ServerSettings.h"
#include "engine/host/Host.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "engine/rooms/NetworkView.h"

namespace {
constexpr double stateInterval = 0.1;  // seconds

std::vector<Ref<SceneObject>> targets;
std::set<ViewId> goneEarly;  // destroyed for all before they were built here

void DestroyHere(const Ref<NetworkView>& view) {
    if (view) view->object.Destroy();
}

// Objects that were made for one room don't belong in the next. Those that are part of the scene stay.
void DestroyRoomsViews() {
    for (auto& view : NetworkView::All())
        if (!ViewIds::IsPartOfScene(view->Id())) DestroyHere(view);
    goneEarly.clear();
}

struct SceneViews : ViewListener {
    void Called(ViewId id, const std::string& name, const NetValue::Array& arguments, CallInfo from) override {
        if (const auto view = NetworkView::Find(id))
            view->TakeCall(name, arguments, from);
        else
            Log::Warning("a call of " + name + " for the unknown network object " + std::to_string(id) + " was dropped");
    }
    void StateReceived(ViewId id, double sendTime, const NetValue::Array& states) override {
        const auto view = NetworkView::Find(id);
        if (!view || view->IsMine()) return;
        const auto components = view->object.GetAll<StreamedState>();
        for (size_t i = 0; i < components.size() && i < states.size(); ++i)
            if (components[i]) components[i]->ReadState(states[i].As<NetValue::Array>(), sendTime);
    }
    void ViewDestroyed(ViewId id) override {
        if (ViewIds::IsPartOfScene(id)) return;  // otherwise a master could remove the battle itself, and leave everybody on an empty map
        if (const auto view = NetworkView::Find(id))
            DestroyHere(view);
        else
            goneEarly.insert(id);
    }
    void DestroyViewsOf(int player) override {
        for (auto& view : NetworkView::All())
            if (ViewIds::Owner(view->Id()) == player) DestroyHere(view);
    }
    void DestroyAllViews() override { DestroyRoomsViews(); }
};

// Passes each callback on to the components of the targets. Callbacks may change the list, so this goes through a copy.
struct TargetListener : RealtimeListener {
    template <class... A, class... B>
    static void Pass(void (RealtimeListener::*callback)(A...), const B&... arguments) {
        for (const auto& target : std::vector(targets)) {
            if (!target) continue;
            for (const auto& listener : target->GetAll<RealtimeListener>()) try {
                    if (listener) ((*listener).*callback)(arguments...);
                } catch (const std::exception& error) {
                    Log::Error("a callback of the room service failed in " + target->Path() + ": " + error.what());
                }
        }
    }

    void Connected() override { Pass(&RealtimeListener::Connected); }
    void ConnectingFailed(DisconnectCause cause) override { Pass(&RealtimeListener::ConnectingFailed, cause); }
    void ConnectionFailed(DisconnectCause cause) override { Pass(&RealtimeListener::ConnectionFailed, cause); }
    void Disconnected() override { Pass(&RealtimeListener::Disconnected); }
    void RoomListUpdated() override { Pass(&RealtimeListener::RoomListUpdated); }
    void RoomCreated() override { Pass(&RealtimeListener::RoomCreated); }
    void RoomJoined() override {
        DestroyRoomsViews();  // objects that finished loading after the last room was left
        Pass(&RealtimeListener::RoomJoined);
    }
    void JoinFailed(const std::string& reason) override { Pass(&RealtimeListener::JoinFailed, reason); }
    void LeftRoom() override { Pass(&RealtimeListener::LeftRoom); }
    void PlayerJoined(const RoomPlayer& player) override { Pass(&RealtimeListener::PlayerJoined, player); }
    void PlayerLeft(const RoomPlayer& player) override { Pass(&RealtimeListener::PlayerLeft, player); }
    void MasterChanged(const RoomPlayer& player) override { Pass(&RealtimeListener::MasterChanged, player); }
    void RoomPropertiesChanged(const NetValue::Table& changed, int sender) override {
        Pass(&RealtimeListener::RoomPropertiesChanged, changed, sender);
    }
    void PlayerPropertiesChanged(const RoomPlayer& player, const NetValue::Table& changed) override {
        Pass(&RealtimeListener::PlayerPropertiesChanged, player, changed);
    }
    void EventRaised(uint8_t code, const NetValue& content, CallInfo from) override {
        Pass(&RealtimeListener::EventRaised, code, content, from);
    }
};

// The connection ends some time after the program has gone to the background.
struct PauseWatcher : Component {
    void WhenPaused(bool paused) override { Realtime().Paused(paused); }
};

void SendStates() {
    static double next = 0;
    if (Now::realTime < next || !Realtime().CurrentRoom()) return;
    next = Now::realTime + stateInterval;
    for (const auto& view : NetworkView::All()) {
        if (!view->IsMine()) continue;
        NetValue::Array states;
        for (const auto& component : view->object.GetAll<StreamedState>()) {
            NetValue::Array state;
            component->WriteState(state);
            states.push_back(std::move(state));
        }
        if (!states.empty()) Realtime().SendState(view->Id(), states);
    }
}

// Other players cause everything that is logged here, so it has a quota.
void Update() {
    static Log::Quota strangers;
    const Log::Quota::Hold hold(strangers, Now::realTime);
    SendStates();
    Realtime().Update();
}

// The settings write the address as "host:port".
RegionServer ServerOf(const ServerSettings::Region& region) {
    const size_t colon = region.roomServer.rfind(':');
    if (colon == std::string::npos) return {region.region, region.roomServer, 0, region.roomKey};
    return {region.region, region.roomServer.substr(0, colon), std::atoi(region.roomServer.c_str() + colon + 1), region.roomKey};
}
}

void Rooms::Start() {
    static SceneViews views;
    static TargetListener listener;
    RealtimeClient& client = Realtime();
    client.regions.clear();
    for (const auto& region : ServerSettings::Current().regions) client.regions.push_back(ServerOf(region));
    client.clock = [] { return Now::realTime; };
    client.log = [](const std::string& text) { Log::Warning("room service: " + text); };
    client.SetViewListener(&views);
    client.AddListener(&listener);
    Host::NetworkStage -= &Update;  // from an earlier Start
    Host::NetworkStage += &Update;

    static Ref<PauseWatcher> watcher;
    if (watcher) return;
    watcher = SceneObject::Create("Room service")->Add<PauseWatcher>();
    watcher->object.KeepAcrossScenes();
}

void Rooms::AddTarget(Ref<SceneObject> object) {
    if (!std::ranges::count(targets, object)) targets.push_back(object);
}

void Rooms::RemoveTarget(Ref<SceneObject> object) {
    std::erase(targets, object);
}
void Rooms::ClearTargets() {
    targets.clear();
}

bool Rooms::ForgetIfGone(ViewId view) {
    const int owner = ViewIds::Owner(view);
    const Room* room = Realtime().CurrentRoom();
    return goneEarly.erase(view) > 0 || (room && owner != 0 && !room->players.contains(owner));
}

double Rooms::FrameClock() {
    constexpr double mostApart = 0.03;   // seconds
    constexpr double pullAFrame = 0.02;  // fraction of the difference that is made up for in a frame
    static int frame = -1;
    static double lead = 0;                                                  // seconds by which the service's clock is ahead of realTime
    if (Frame::isShown && std::exchange(frame, Now::frame) != Now::frame) {  // a frame that isn't shown is behind the present
        const double measured = Realtime().Time() - Now::realTime;
        lead = std::abs(measured - lead) > 1
                   ? measured
                   : std::clamp(std::lerp(lead, measured, pullAFrame), measured - mostApart, measured + mostApart);
    }
    return Now::realTime + lead;
}
