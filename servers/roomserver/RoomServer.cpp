#include "servers/roomserver/RoomServer.h"

namespace {
constexpr double bundleTime = 0.07;                                    // states wait so long for a datagram to share
constexpr double lookEvery = 0.2;                                      // also how long the lobby's news are gathered
constexpr double putOutTime = 45;                                      // so long a player who was put out can't come back into that room
constexpr size_t mostWaiting = 256 * 1024;                             // bytes on their way to one client
constexpr double bytesPerSecond = 48 * 1024, mostAtOnce = 192 * 1024;  // from one client
constexpr double costOfMessage = 40;                                   // in bytes, so that many small ones are limited as well
constexpr size_t leastToken = 16;

// Names come from clients: no line breaks or terminal codes of theirs in the log.
std::string Printable(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (static_cast<unsigned char>(c) < 32 || c == 127) c = '?';
    return result;
}

std::string ReadText(ByteReader& from) {
    const std::string_view text = from.Text();
    if (text.size() > RoomLimits::text) throw BadBytes("a text is too long");
    return std::string(text);
}
}

RoomServer::RoomServer(Network& network, int mostPeers, GuardedLog::Write log)
    : network(network), refusals(log, "refusals"), rooms(log, "rooms opened or closed"), sessions(mostPeers) {}

double RoomServer::Tick(double time) {
    now = time;
    while (!bundles.empty() && bundles.front().due <= now) {
        Session* session = sessions[bundles.front().peer].get();
        if (session && session->statesDue <= now) SendStates(*session);
        bundles.pop_front();
    }
    if (now >= nextLook) {
        nextLook = now + lookEvery;
        Look();
    }
    return bundles.empty() ? nextLook : std::min(nextLook, bundles.front().due);
}

void RoomServer::Opened(int peer) {
    Closed(peer);
    sessions[peer] = std::make_unique<Session>(Session{.peer = peer, .opened = now, .lastHeard = now, .allowance = mostAtOnce});
    ++clientCount;
}

void RoomServer::Closed(int peer) {
    if (!sessions[peer]) return;
    Leave(*sessions[peer]);
    sessions[peer].reset();
    --clientCount;
}

void RoomServer::Received(int peer, ByteView message, bool reliable) {
    Session* session = sessions[peer].get();
    if (!session || session->endBy < INFINITY) return;

    // 1. Nobody may flood the others.
    session->allowance =
        std::min(mostAtOnce, session->allowance + (now - session->lastHeard) * bytesPerSecond) - message.size() - costOfMessage;
    session->lastHeard = now;
    if (session->allowance < 0) return End(*session, DisconnectCause::TooMuchTraffic);

    // 2. The game's own client never sends what can't be read. Whatever goes wrong ends nobody's connection but the sender's.
    try {
        ByteReader from(message);
        const auto type = static_cast<ToServer>(from.Byte());
        const bool mayBeLost = type == ToServer::Ping || type == ToServer::States;
        if (reliable == mayBeLost) throw BadBytes("sent the wrong way");
        Handle(*session, type, from);
    } catch (const std::exception& error) {
        refusals.Tell(std::to_string(peer), "a client was dropped: " + std::string(error.what()), now);
        End(*session, DisconnectCause::BadMessages);
    }
}

void RoomServer::Handle(Session& session, ToServer type, ByteReader& from) {
    if (session.token.empty() && type != ToServer::Hello) throw BadBytes("no greeting");
    switch (type) {
        case ToServer::Hello:
            return Greet(session, from);
        case ToServer::Ping: {
            Message pong(ToClient::Pong);
            pong.to.Double(from.Double());
            pong.to.Double(now);
            return network.Send(session.peer, pong.bytes, false);
        }
        case ToServer::CreateRoom:
            return CreateRoom(session, from);
        case ToServer::JoinRoom:
            return JoinRoom(session, from);
        default:
            break;
    }

    // The rest concerns a room. It may have ended for this client while the message was on its way.
    HostedRoom* room = session.room;
    if (!room) return;
    bool done = true;
    switch (type) {
        case ToServer::SetRoomProperties:
            done = room->SetProperties(session, from);
            break;
        case ToServer::SetPlayerProperties:
            done = room->SetPlayerProperties(session, from);
            break;
        case ToServer::SetRoomAccess:
            done = room->SetAccess(session, from);
            break;
        case ToServer::Call:
            done = room->Call(session, from);
            break;
        case ToServer::Raise:
            done = room->Raise(session, from);
            break;
        case ToServer::DestroyView:
            done = room->DestroyView(session, from);
            break;
        case ToServer::PutOut:
            return PutOut(session, from);
        case ToServer::States:
            return RelayStates(session, from);
        default:
            throw BadBytes("unknown message");
    }
    if (!done)
        refusals.Tell(std::to_string(session.peer),
                      "refused: request " + std::to_string(static_cast<int>(type)) + " of player " + std::to_string(session.number) +
                          " in room " + room->Name(),
                      now);
    if (done && (type == ToServer::SetRoomProperties || type == ToServer::SetRoomAccess)) session.lobby->Changed(*room);
}

void RoomServer::Greet(Session& session, ByteReader& from) {
    if (!session.token.empty()) throw BadBytes("greeted twice");
    if (from.Byte() != RoomLimits::protocolVersion) return End(session, DisconnectCause::VersionRefused);
    std::string token = ReadText(from), application = ReadText(from), version = ReadText(from);
    if (token.size() < leastToken) throw BadBytes("no session token");

    // A returning client must not meet itself: its old connection ends first.
    if (const auto old = byToken.find(token); old != byToken.end()) End(*old->second, DisconnectCause::OtherConnection);
    byToken[token] = &session;
    session.token = std::move(token);

    auto& lobby = lobbies[{application, version}];
    if (!lobby)
        lobby =
            std::make_unique<Lobby>(Printable(application + " " + version), [this](Session& to, ByteView message) { Send(to, message); });
    session.lobby = lobby.get();

    Message welcome(ToClient::Welcome);
    welcome.to.Double(now);
    Send(session, welcome.bytes);
    lobby->Enter(session);
}

void RoomServer::CreateRoom(Session& session, ByteReader& from) {
    std::string name = ReadText(from);
    HostedRoomOptions options;
    options.open = from.Bool();
    options.visible = from.Bool();
    options.mostPlayers = std::clamp<int>(from.Byte(), 1, RoomLimits::mostPlayers);
    options.properties = NetValue::ReadRawTable(from);
    options.lobbyProperties.resize(from.Byte());
    for (auto& key : options.lobbyProperties) key = ReadText(from);
    if (session.room) return;

    Lobby& lobby = *session.lobby;
    lobby.Leave(session);
    HostedRoom& room = lobby.Open(std::move(options));
    rooms.Tell(room.Name(), "room " + room.Name() + " opened: " + lobby.Name(), now);
    session.name = std::move(name);
    room.Enter(session, true);
    lobby.Changed(room);
}

void RoomServer::JoinRoom(Session& session, ByteReader& from) {
    std::string name = ReadText(from);
    const std::string wanted = ReadText(from);
    if (session.room) return;

    Lobby& lobby = *session.lobby;
    lobby.Leave(session);
    HostedRoom* room = lobby.Find(wanted);
    const std::string refusal = room ? room->RefusalFor(session, now) : "gone";
    if (!refusal.empty()) {
        Message news(ToClient::JoinFailed);
        news.to.Text(refusal);
        Send(session, news.bytes);
        return lobby.Enter(session);
    }
    session.name = std::move(name);
    room->Enter(session, false);
    lobby.Changed(*room);
}

void RoomServer::PutOut(Session& master, ByteReader& from) {
    HostedRoom& room = *master.room;
    Session* player = room.Find(from.UInt16());
    if (!player || player == &master || !room.IsMaster(master)) return;
    room.Refuse(*player, now + putOutTime);
    LeaveRoom(*player);
    Send(*player, Message(ToClient::PutOut).bytes);
    player->lobby->Enter(*player);
}

void RoomServer::RelayStates(Session& sender, ByteReader& from) {
    while (!from.AtEnd()) {
        const ByteView start = from.Rest();
        const int view = from.Int32();
        const double sendTime = from.Double();
        from.Block();
        const ByteView state = start.first(start.size() - from.Rest().size());
        if (!sender.room->MayMove(sender, view) || !(std::abs(sendTime - now) < 10)) continue;

        for (Session* player : sender.room->Players()) {
            if (player == &sender) continue;
            if (player->states.size() + state.size() > RoomLimits::unreliable) SendStates(*player);
            if (player->states.empty()) {
                player->states.push_back(static_cast<uint8_t>(ToClient::States));
                player->statesDue = now + bundleTime;
                bundles.push_back({player->statesDue, player->peer});
            }
            player->states.insert(player->states.end(), state.begin(), state.end());
        }
    }
}

void RoomServer::SendStates(Session& session) {
    if (!session.states.empty()) network.Send(session.peer, session.states, false);
    session.states.clear();
}

void RoomServer::Send(Session& session, ByteView message) {
    if (session.endBy < INFINITY) return;
    if (network.WaitingBytes(session.peer) > mostWaiting) {
        session.endBy = now;  // it can't follow; the next look drops it
        return;
    }
    network.Send(session.peer, message, true);
    SendStates(session);  // they share the datagram
}

void RoomServer::LeaveRoom(Session& session) {
    HostedRoom* room = session.room;
    if (!room) return;
    room->Leave(session);
    session.states.clear();
    session.lobby->Changed(*room);
    if (!room->Players().empty()) return;
    rooms.Tell(room->Name() + " closed", "room " + room->Name() + " closed", now);
    session.lobby->Close(*room);
}

void RoomServer::Leave(Session& session) {
    LeaveRoom(session);
    if (session.lobby) std::exchange(session.lobby, nullptr)->Leave(session);
    if (const auto found = byToken.find(session.token); found != byToken.end() && found->second == &session) byToken.erase(found);
}

void RoomServer::End(Session& session, DisconnectCause cause) {
    if (session.endBy < INFINITY) return;
    Leave(session);
    Message goodbye(ToClient::Goodbye);
    goodbye.to.Byte(static_cast<uint8_t>(cause));
    Send(session, goodbye.bytes);
    session.endBy = now + RoomLimits::silence;
    network.Close(session.peer);
}

void RoomServer::Look() {
    refusals.Look(now);
    rooms.Look(now);
    for (auto& session : sessions) {
        if (!session) continue;
        const bool silent = now - session->lastHeard > RoomLimits::silence;
        const bool stranger = session->token.empty() && now - session->opened > RoomLimits::silence;
        if (!silent && !stranger && now < session->endBy) continue;
        const int peer = session->peer;
        network.Drop(peer);
        Closed(peer);
    }
    for (auto& [key, lobby] : lobbies) lobby->TellChanges(now);
    std::erase_if(lobbies, [](auto& entry) { return entry.second->Empty(); });
}

void RoomServer::Stop() {
    for (auto& session : sessions)
        if (session) End(*session, DisconnectCause::ServerStopped);
}

std::string RoomServer::Listing() const {
    std::ostringstream text;
    text << clientCount << " clients connected\n";
    for (auto& [key, lobby] : lobbies)
        for (auto& [name, room] : lobby->Rooms()) {
            text << "room " << name << ": " << lobby->Name() << ", " << room->Players().size() << " players\n";
            for (const Session* player : room->Players())
                text << "    " << player->number << ' ' << Printable(player->name) << (room->IsMaster(*player) ? " (master)" : "") << '\n';
        }
    return text.str();
}
