#include "engine/net/RealtimeClient.h"

#include <openssl/rand.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <utility>

#include "engine/net/Digest.h"
#include "engine/net/RoomLink.h"
#include "engine/net/SteadySeconds.h"

namespace {
// A message under construction.
struct Message {
    Bytes bytes;
    ByteWriter to{bytes};
    explicit Message(ToServer type) { to.Byte(uint8_t(type)); }
    Message(const Message&) = delete;
};

std::string RandomSession() {
    uint8_t random[16];
    RAND_bytes(random, sizeof random);
    return ToHex(random);
}

Bytes Greeting(const std::string& session, const std::string& applicationId, const std::string& version) {
    Message message(ToServer::Hello);
    message.to.Byte(RoomLimits::protocolVersion);
    for (auto& text : {session, applicationId, version}) message.to.Text(text);
    return message.bytes;
}

void Apply(const NetValue::Table& changed, NetValue::Table& properties) {
    for (auto& [key, value] : changed)
        if (value.IsNone())
            properties.erase(key);
        else
            properties[key] = value;
}

void Write(ByteWriter& to, const NetValue::Table& table) {
    NetValue(table).Write(to);
}

void WriteKeys(ByteWriter& to, const std::vector<std::string>& keys) {
    to.Byte(uint8_t(keys.size()));
    for (auto& key : keys) to.Text(key);
}
}

const NetValue& Room::Property(std::string_view key) const {
    static const NetValue none;
    const auto found = properties.find(key);
    return found == properties.end() ? none : found->second;
}

std::string Room::ToString() const {
    return "Room: '" + name + "' " + (visible ? "visible" : "hidden") + (open ? ",open " : ",closed ") + std::to_string(players.size()) +
           "/" + std::to_string(mostPlayers) + " players.\ncustomProps: " + NetValue(properties).ToString();
}

RealtimeClient& Realtime() {
    static RealtimeClient client;
    return client;
}

RealtimeClient::RealtimeClient() : session(RandomSession()), clockOffset(1 - SteadySeconds()) {}  // Time() begins at 1
RealtimeClient::~RealtimeClient() = default;

void RealtimeClient::Warn(const std::string& text) const {
    if (log)
        log(text);
    else
        std::fprintf(stderr, "Realtime: %s\n", text.c_str());
}

void RealtimeClient::AddListener(RealtimeListener* listener) {
    if (!std::ranges::count(listeners, listener)) listeners.push_back(listener);
}

void RealtimeClient::RemoveListener(RealtimeListener* listener) {
    std::erase(listeners, listener);
}

// Listeners may come and go during a callback. So this loops over a copy, and skips those that have been removed.
template <class... A, class... B>
void RealtimeClient::Tell(void (RealtimeListener::*callback)(A...), B&&... arguments) {
    for (RealtimeListener* listener : std::vector(listeners)) {
        if (!std::ranges::count(listeners, listener)) continue;
        try {
            (listener->*callback)(arguments...);
        } catch (const std::exception& error) {
            Warn(std::string("a callback failed: ") + error.what());
        }
    }
}

void RealtimeClient::Update() {
    if (!outgoingStates.empty()) {
        if (link) link->Send(std::move(outgoingStates), /*reliable=*/false);
        outgoingStates.clear();
    }
    for (auto& ended : endedLinks) ended->Take();
    std::erase_if(endedLinks, [](auto& ended) { return ended->Finished(); });
    UpdatePings();
    if (!link) return;

    const RoomLink* current = link.get();
    const RoomLink::News news = link->Take();
    for (auto& message : news.messages) {
        Receive(message.bytes, message.reliable);
        if (link.get() != current) return;  // a callback ended this connection
    }
    if (news.end != DisconnectCause::None) End(news.end);
}

void RealtimeClient::Paused(bool paused) {
    if (link) link->EndAt(paused ? SteadySeconds() + (backgroundTimeout > 0.1 ? backgroundTimeout : 0) : INFINITY);
    if (std::exchange(isAway, paused) != paused && CurrentRoom()) TellWhetherAway();
}

// A master who turns to another application gives up the room's objects at once. If their device waited until the server has named the next
// master, both would run them for a moment.
void RealtimeClient::TellWhetherAway() {
    if (!link) return;
    Message message(ToServer::Away);
    message.to.Bool(isAway);
    Send(message.bytes);
    if (isAway && IsMaster() && room.players.size() > 1) SetMaster(0);
}

void RealtimeClient::SetMaster(int number) {
    if (std::exchange(masterNumber, number) == number) return;
    Tell(&RealtimeListener::MasterChanged, number ? RoomPlayer(room.players[number]) : RoomPlayer());
}

// ---- Connection

void RealtimeClient::OfflineMode(bool on) {
    if (on == offline) return;
    if (on) Disconnect();
    offline = on;
    state = on ? State::Lobby : State::Disconnected;  // leaves its room silently: the objects in the scene stay
    if (on) localNumber = masterNumber = 1;
}

const RegionServer* RealtimeClient::FindRegion(std::string_view code) const {
    for (const RegionServer& region : regions)
        if (region.code == code) return &region;
    return code.empty() && !regions.empty() ? &regions.front() : nullptr;
}

void RealtimeClient::Connect(const std::string& version) {
    if (offline || link) return Warn("already connected");
    const RegionServer* region = FindRegion(preferredRegion);
    if (!region) region = FindRegion("");
    if (!region) throw std::runtime_error("the settings name no region to connect to");
    state = State::Connecting;
    dropped = 0;
    link = std::make_unique<RoomLink>(region->address, region->port, region->key, Greeting(session, applicationId, version), ownThread);
}

void RealtimeClient::Disconnect() {
    if (offline && state == State::InRoom) {  // there is nothing but a room to leave
        state = State::Lobby;
        return TellLeft(/*wasInRoom=*/true);
    }
    if (!link) return;
    CloseLink();
    const State before = std::exchange(state, State::Disconnected);
    if (before != State::Connecting) TellLeft(before == State::InRoom);
}

void RealtimeClient::End(DisconnectCause cause) {
    CloseLink();
    const State before = std::exchange(state, State::Disconnected);
    if (before == State::Connecting) return Tell(&RealtimeListener::ConnectingFailed, cause);
    Tell(&RealtimeListener::ConnectionFailed, cause);
    TellLeft(before == State::InRoom);
}

void RealtimeClient::CloseLink() {
    link->Close();
    endedLinks.push_back(std::move(link));
    outgoingStates.clear();
}

// The objects go last, because the callbacks still read the local player's.
void RealtimeClient::TellLeft(bool wasInRoom) {
    if (wasInRoom) Tell(&RealtimeListener::LeftRoom);
    Tell(&RealtimeListener::Disconnected);
    if (wasInRoom && views) views->DestroyAllViews();
}

double RealtimeClient::Time() const {
    if (IsConnected() && link) clockOffset = link->ClockOffset();  // while disconnected, the clock runs on
    // Either way it is above 0 from the start.
    const double now = offline && clock ? clock() + 1 : SteadySeconds() + clockOffset;
    // A correction must not turn the clock back. A jump back by more than a second is another server or another clock.
    if (lastTime - now > 1 || now > lastTime) lastTime = now;
    return lastTime;
}

void RealtimeClient::FetchTimeStamp() {
    if (link) link->AskForTime();
}

int RealtimeClient::RoundTripTime() const {
    return link ? link->RoundTripTime() : 0;
}

void RealtimeClient::Ping(const std::string& code, std::function<void(int)> done) {
    const RegionServer* region = FindRegion(code);
    if (!region) return done(-1);
    // With a session of its own: this client's session would end its existing connection.
    pings.push_back(
        {std::make_unique<RoomLink>(region->address, region->port, region->key, Greeting(RandomSession(), "ping", "")), std::move(done)});
}

void RealtimeClient::UpdatePings() {
    for (auto& ping : std::exchange(pings, {})) {
        const auto news = ping.link->Take();
        if (news.messages.empty() && news.end == DisconnectCause::None) {
            pings.push_back(std::move(ping));
            continue;
        }
        const int milliseconds = news.messages.empty() ? -1 : ping.link->RoundTripTime();
        ping.link->Close();
        endedLinks.push_back(std::move(ping.link));
        ping.done(milliseconds);
    }
}

// ---- Lobby

bool RealtimeClient::CreateRoom(const RoomOptions& options) {
    if (state != State::Lobby) return false;
    if (offline) {
        room = {"offline", options.open, options.visible, options.mostPlayers, options.properties};
        room.players[1] = {.number = 1, .name = playerName, .isLocal = true, .properties = {}};
        EnterRoom(/*number=*/1, /*master=*/1, /*created=*/true);
        return true;
    }
    Message message(ToServer::CreateRoom);
    message.to.Text(playerName);
    message.to.Bool(options.open);
    message.to.Bool(options.visible);
    message.to.Byte(uint8_t(std::clamp(options.mostPlayers, 1, RoomLimits::mostPlayers)));
    Write(message.to, options.properties);
    WriteKeys(message.to, options.lobbyProperties);
    if (options.openProperties) WriteKeys(message.to, *options.openProperties);
    state = State::Joining;
    Send(message.bytes);
    return true;
}

bool RealtimeClient::JoinRoom(const std::string& name, const std::string& lostSession) {
    if (state != State::Lobby || offline) return false;
    Message message(ToServer::JoinRoom);
    message.to.Text(playerName);
    message.to.Text(name);
    message.to.Text(lostSession);
    state = State::Joining;
    Send(message.bytes);
    return true;
}

void RealtimeClient::EnterRoom(int number, int master, bool created) {
    localNumber = number;
    masterNumber = master;
    viewsMade = sceneViewsMade = 0;
    unconfirmed.clear();
    hasMetOthers = false;
    state = State::InRoom;
    TellWhetherAlone();
    if (created) Tell(&RealtimeListener::RoomCreated);
    Tell(&RealtimeListener::RoomJoined);
    if (!created && IsMaster()) Tell(&RealtimeListener::MasterChanged, RoomPlayer(room.players[number]));  // the room was empty
    if (isAway && CurrentRoom()) TellWhetherAway();
}

// ---- Room

bool RealtimeClient::NeedRoom(const char* what) const {
    if (state == State::InRoom) return true;
    Warn(std::string(what) + " outside a room: dropped");
    return false;
}

// Tells the link how long the server may be silent before the connection counts as broken. A player who is alone plays on without it,
// however long that takes, unless the battle needs others and nobody has joined yet.
void RealtimeClient::TellWhetherAlone() {
    const bool isAlone = state == State::InRoom && room.players.size() == 1;
    hasMetOthers = hasMetOthers || !isAlone;
    if (link) link->LongestSilence(!isAlone ? RoomLimits::silence : playsAlone || hasMetOthers ? INFINITY : RoomLimits::silenceAlone);
}

void RealtimeClient::SetRoomProperties(const NetValue::Table& changed) {
    if (state != State::InRoom) return;
    const auto isOpen = [&](auto& entry) { return std::ranges::count(*room.openProperties, entry.first) > 0; };
    if (!IsMaster() && room.openProperties && !std::ranges::all_of(changed, isOpen))
        return Warn("only the master may write these properties: " + NetValue(changed).ToString());
    if (!offline) {  // otherwise it would stay unconfirmed
        Message message(ToServer::SetRoomProperties);
        Write(message.to, changed);
        for (auto& [key, value] : changed) ++unconfirmed[key];
        Send(message.bytes);
    }
    Apply(changed, room.properties);
    Tell(&RealtimeListener::RoomPropertiesChanged, changed, localNumber);
}

bool RealtimeClient::IsUnderWay(std::string_view key) const {
    return room.players.size() > 1 && unconfirmed.contains(key);
}

void RealtimeClient::SetPlayerProperties(const NetValue::Table& changed) {
    if (state != State::InRoom) return;
    Message message(ToServer::SetPlayerProperties);
    Write(message.to, changed);
    Send(message.bytes);
    RoomPlayer& player = room.players[localNumber];
    Apply(changed, player.properties);
    Tell(&RealtimeListener::PlayerPropertiesChanged, RoomPlayer(player), changed);
}

void RealtimeClient::SetRoomOpen(bool open) {
    SetAccess(open, room.visible);
}
void RealtimeClient::SetRoomVisible(bool visible) {
    SetAccess(room.open, visible);
}

void RealtimeClient::SetAccess(bool open, bool visible) {
    if (!NeedRoom("a room's access changed") || !IsMaster()) return;
    room.open = open;
    room.visible = visible;
    Message message(ToServer::SetRoomAccess);
    message.to.Bool(open);
    message.to.Bool(visible);
    Send(message.bytes);
}

void RealtimeClient::PutOut(int player) {
    if (state != State::InRoom || !IsMaster() || !room.players.contains(player) || player == localNumber) return;
    Message message(ToServer::PutOut);
    message.to.UInt16(uint16_t(player));
    Send(message.bytes);
}

void RealtimeClient::RaiseEvent(uint8_t code, const NetValue& content, const RaiseOptions& options) {
    if (!NeedRoom("an event raised")) return;
    if (offline) {
        const bool here = options.receivers == Receivers::Listed ? std::ranges::count(options.players, localNumber) > 0
                                                                 : options.receivers != Receivers::Others;
        // Caching::Remove only takes back what a server has kept.
        if (here && options.caching != Caching::Remove) DeliverEvent(code, content, localNumber);
        return;
    }
    // A player who is alone plays on without the server, so their own event must not depend on it.
    const bool isForHimself = options.receivers == Receivers::All && room.players.size() == 1;
    Message message(ToServer::Raise);
    message.to.Double(Time());
    message.to.Byte(code);
    message.to.Byte(uint8_t(isForHimself ? Receivers::Others : options.receivers));
    message.to.Byte(uint8_t(options.caching));
    message.to.Byte(uint8_t(options.players.size()));
    for (int player : options.players) message.to.UInt16(uint16_t(player));
    content.Write(message.to);
    Send(message.bytes);
    if (isForHimself) DeliverEvent(code, content, localNumber);
}

void RealtimeClient::DeliverEvent(uint8_t code, const NetValue& content, int sender) {
    Tell(&RealtimeListener::EventRaised, code, content, CallInfo{sender, Time()});
}

ViewId RealtimeClient::AllocateViewId() {
    if (!NeedRoom("a view id asked for") || viewsMade >= ViewIds::mostPerPlayer) return 0;
    return ViewIds::OfPlayer(localNumber, ++viewsMade);
}

ViewId RealtimeClient::AllocateSceneViewId() {
    if (!NeedRoom("a scene view id asked for") || !IsMaster() || sceneViewsMade >= ViewIds::mostPerPlayer) return 0;
    return ViewIds::OfRoom(localNumber, ++sceneViewsMade);
}

int RealtimeClient::OwnerOf(ViewId view) const {
    const int owner = ViewIds::Owner(view);
    return owner ? owner : masterNumber;
}

void RealtimeClient::Call(ViewId view, const std::string& name, const NetValue::Array& arguments, bool buffered) {
    if (!NeedRoom("a call")) return;
    // Sent before it runs here: the call may send more, which must arrive after it.
    Message message(ToServer::Call);
    message.to.Double(Time());
    message.to.Int32(view);
    message.to.Text(name);
    message.to.Bool(buffered);
    NetValue(arguments).Write(message.to);
    Send(message.bytes);
    if (views) views->Called(view, name, arguments, {localNumber});
}

void RealtimeClient::SendState(ViewId view, const NetValue::Array& state) {
    if (!link || this->state != State::InRoom || room.players.size() < 2) return;
    const Bytes content = NetValue(state).ToBytes();
    constexpr size_t header = 14;  // bytes: id, time and length. The message's type takes one more, before the first state
    if (1 + header + content.size() > RoomLimits::unreliable) return Warn("the state of an object is too large to send");
    if (outgoingStates.size() + header + content.size() > RoomLimits::unreliable)
        link->Send(std::exchange(outgoingStates, {}), /*reliable=*/false);

    ByteWriter to(outgoingStates);
    if (outgoingStates.empty()) to.Byte(uint8_t(ToServer::States));
    to.Int32(view);
    to.Double(Time());
    to.Block(content);
}

void RealtimeClient::DestroyView(ViewId view) {
    if (!NeedRoom("an object destroyed")) return;
    Message message(ToServer::DestroyView);
    message.to.Int32(view);
    Send(message.bytes);
    if (views) views->ViewDestroyed(view);
}

void RealtimeClient::Send(const Bytes& message) {
    if (!link) return;
    if (message.size() > RoomLimits::fromClient)
        return Warn("a message of " + std::to_string(message.size()) + " bytes is too large to send");
    link->Send(message, /*reliable=*/true);
}

// ---- Messages from the server

void RealtimeClient::Receive(ByteView message, bool reliable) try {
    ByteReader from(message);
    const auto type = static_cast<ToClient>(from.Byte());
    if (reliable == (type == ToClient::States)) throw BadBytes("sent the wrong way");  // only states may get lost

    switch (type) {
        case ToClient::Welcome:
            if (state != State::Connecting) return;
            state = State::Connected;
            return Tell(&RealtimeListener::Connected);
        case ToClient::Pong:
            return;
        case ToClient::Rooms:
            return OnRooms(from);
        case ToClient::Joined:
            return OnJoined(from);
        case ToClient::JoinFailed: {
            if (state != State::Joining) return;
            const RoomLink* current = link.get();
            Tell(&RealtimeListener::JoinFailed, std::string(from.Text()));
            if (link.get() == current) state = State::Connected;  // the room list follows
            return;
        }
        case ToClient::Goodbye:
            if (link) End(static_cast<DisconnectCause>(from.Byte()));
            return;
        default:
            break;
    }

    if (state != State::InRoom) return;
    switch (type) {
        case ToClient::PlayerJoined: {
            const int number = from.UInt16();
            const RoomPlayer player{.number = number, .name = std::string(from.Text()), .properties = {}};
            room.players[number] = player;
            TellWhetherAlone();
            return Tell(&RealtimeListener::PlayerJoined, player);
        }
        case ToClient::PlayerLeft:
            return OnPlayerLeft(from);
        case ToClient::MasterChanged:
            if (const int master = from.UInt16(); room.players.contains(master)) SetMaster(master);
            return;
        case ToClient::RoomProperties:
            return OnRoomProperties(from);
        case ToClient::PlayerProperties: {
            const auto player = room.players.find(from.UInt16());
            const NetValue::Table changed = NetValue::ReadTable(from);
            if (player == room.players.end() || player->second.isLocal) return;
            Apply(changed, player->second.properties);
            return Tell(&RealtimeListener::PlayerPropertiesChanged, RoomPlayer(player->second), changed);
        }
        case ToClient::RoomAccess:
            room.open = from.Bool();
            room.visible = from.Bool();
            return;
        case ToClient::Called: {
            const int sender = from.UInt16();
            const CallInfo info{sender, from.Double()};
            const ViewId view = from.Int32();
            const std::string name(from.Text());
            const NetValue arguments = NetValue::Read(from);
            if (views) views->Called(view, name, arguments.As<NetValue::Array>(), info);
            return;
        }
        case ToClient::Raised: {
            const int sender = from.UInt16();
            const CallInfo info{sender, from.Double()};
            const uint8_t code = from.Byte();
            return Tell(&RealtimeListener::EventRaised, code, NetValue::Read(from), info);
        }
        case ToClient::ViewDestroyed: {
            const ViewId view = from.Int32();
            if (views) views->ViewDestroyed(view);
            return;
        }
        case ToClient::PutOut:
            state = State::Connected;  // the room list follows
            TellWhetherAlone();
            Tell(&RealtimeListener::LeftRoom);
            if (views) views->DestroyAllViews();
            return;
        case ToClient::States:
            return OnStates(from);
        default:
            throw BadBytes("unknown message");
    }
} catch (const std::exception& error) {
    // Other players can cause this as often as they like, so it must not fill the log.
    constexpr int enough = 50;
    if (++dropped <= enough) Warn(std::string("a message from the server was dropped: ") + error.what());
}

void RealtimeClient::OnRooms(ByteReader& from) {
    const bool anew = from.Bool(), complete = from.Bool();
    if (anew) roomList.clear();
    for (int count = from.UInt16(); count > 0; --count) {
        RoomEntry entry{std::string(from.Text())};
        const bool exists = from.Bool();
        const auto known = std::ranges::find(roomList, entry.name, &RoomEntry::name);
        if (!exists) {
            if (known != roomList.end()) roomList.erase(known);
            continue;
        }
        entry.open = from.Bool();
        entry.playerCount = from.Byte();
        entry.mostPlayers = from.Byte();
        entry.properties = NetValue::ReadTable(from);
        if (known != roomList.end())
            *known = std::move(entry);
        else
            roomList.push_back(std::move(entry));
    }
    // While a request is under way, the client is out of the lobby, and late changes aren't reported. Nor is half a list, because nobody
    // should choose among its rooms.
    if (state == State::Joining || state == State::InRoom) return;
    state = complete ? State::Lobby : State::Connected;
    if (complete) Tell(&RealtimeListener::RoomListUpdated);
}

void RealtimeClient::OnJoined(ByteReader& from) {
    if (state != State::Joining) return;
    const bool created = from.Bool();
    Room joined{std::string(from.Text())};
    const int number = from.UInt16(), master = from.UInt16();
    joined.open = from.Bool();
    joined.visible = from.Bool();
    joined.mostPlayers = from.Byte();
    joined.properties = NetValue::ReadTable(from);
    for (int count = from.Byte(); count > 0; --count) {
        RoomPlayer player{from.UInt16()};
        player.name = from.Text();
        player.isLocal = player.number == number;
        player.properties = NetValue::ReadTable(from);
        joined.players[player.number] = std::move(player);
    }
    if (!from.AtEnd())  // the optional part: a count, and as many keys
        for (auto& key : joined.openProperties.emplace(from.Byte())) key = from.Text();
    if (!joined.players.contains(number) || !joined.players.contains(master)) throw BadBytes("a room without this player or a master");
    room = std::move(joined);
    EnterRoom(number, master, created);
}

void RealtimeClient::OnPlayerLeft(ByteReader& from) {
    const int number = from.UInt16(), master = from.UInt16();
    if (number == localNumber || !room.players.contains(number) || number == master || !room.players.contains(master)) return;
    const RoomPlayer player = std::move(room.players.extract(number).mapped());
    TellWhetherAlone();
    const bool newMaster = masterNumber != 0 && std::exchange(masterNumber, master) != master;  // 0: MasterChanged follows
    const RoomLink* current = link.get();
    Tell(&RealtimeListener::PlayerLeft, player);
    if (newMaster && link.get() == current) Tell(&RealtimeListener::MasterChanged, RoomPlayer(room.players[master]));
    if (views && link.get() == current) views->DestroyViewsOf(number);
}

void RealtimeClient::OnRoomProperties(ByteReader& from) {
    const int sender = from.UInt16();
    NetValue::Table changed = NetValue::ReadTable(from);
    if (sender == localNumber) {  // applied here when it was set
        for (auto& [key, value] : changed)
            if (const auto own = unconfirmed.find(key); own != unconfirmed.end() && --own->second == 0) unconfirmed.erase(own);
        return;
    }
    // The server ordered these changes before the local player's own ones that are still under way, so the own ones win.
    std::erase_if(changed, [&](auto& entry) { return unconfirmed.contains(entry.first); });
    if (changed.empty()) return;
    Apply(changed, room.properties);
    Tell(&RealtimeListener::RoomPropertiesChanged, changed, sender);
}

// The states of several players arrive together. One that can't be read mustn't cost the others theirs.
void RealtimeClient::OnStates(ByteReader& from) {
    std::exception_ptr unreadable;
    while (!from.AtEnd()) {
        const ViewId view = from.Int32();
        const double sendTime = from.Double();
        const ByteView state = from.Block();
        try {
            if (views) views->StateReceived(view, sendTime, NetValue::FromBytes(state).As<NetValue::Array>());
        } catch (const std::exception&) {
            unreadable = std::current_exception();
        }
    }
    if (unreadable) std::rethrow_exception(unreadable);
}
