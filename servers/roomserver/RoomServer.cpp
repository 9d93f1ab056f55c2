#include "servers/roomserver/RoomServer.h"

#include <arpa/inet.h>

#include <sstream>

namespace {
// Seconds.
constexpr double bundleTime = 0.07;                // how long states wait for a datagram to share
constexpr double lookEvery = 0.2;                  // also how often lobby news go out, at most
constexpr double putOutTime = 45;                  // how long a player who was put out can't return to that room
constexpr double arrivalTime = 60, awayTime = 10;  // a master may only put out players who came, and last sent anything, longer ago
constexpr double timeToGreet = 6;                  // enough for a connection that delays by 3 s and loses packets
constexpr double longestRound = 1;                 // in a longer one, the server itself stood still
constexpr double longestReturn = 600;              // the longest for which a room may keep the place of a player who lost the connection

// What a client may send, in bytes. In the fiercest battles a player sends 2.5 kB a second and the master of many bots 6 kB, 0.4 kB of it
// in reliable messages.
constexpr double bytesPerSecond = 24 * 1024, mostAtOnce = 192 * 1024;
constexpr double costOfMessage = 40;                                              // so that many small ones are limited as well
constexpr double statesPerSecond = 4 * 1024, mastersStatesPerSecond = 16 * 1024;  // further states are left out
constexpr double quietPerSecond = 1.5 * 1024, mostQuietAtOnce = 48 * 1024;        // in reliable messages; a client that sends more is loud

// Bytes that may be waiting for a client. From `waitingBeforeStates` on it gets fewer states, and from `someWaiting` on the loud clients
// in its room are dropped. It is dropped itself when it has had more than `muchWaiting` for longer than `timeToFollow`, and at once
// above `mostWaiting`.
constexpr size_t waitingBeforeStates = 4 * 1024;
constexpr size_t someWaiting = 64 * 1024, muchWaiting = 256 * 1024, mostWaiting = 1024 * 1024;
constexpr double timeToFollow = 5;
constexpr size_t mostWaitingTogether = 128 * 1024 * 1024;  // for all clients together: it has to fit into memory

// The work that all clients behind one address may cause, in deliveries: a lot for the address, and a player's share for each client.
constexpr double workPerSecond = 20'000, workOfClientPerSecond = 200, workAtOnce = 5;  // workAtOnce is in seconds
constexpr double workOfMasterPerSecond = 400;                                          // five bots, shown to five players, cause 300
constexpr double bytesOfDelivery = 1024, keptOfDelivery = 100;  // bytes sent, or kept messages looked through, that count as one delivery
constexpr size_t leastToken = 16;                               // characters

constexpr const char* tooSlow = "too slow for what it is sent";

// Names come from clients, and mustn't put line breaks or terminal codes into the log.
std::string Printable(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (static_cast<unsigned char>(c) < 32 || c == 127) c = '?';
    return result;
}

double WorkPerSecond(int neighbours) {
    return workPerSecond + neighbours * workOfClientPerSecond;
}

// Removes and returns a property that is meant for the server alone.
template <class T>
std::optional<T> TakeOut(NetValue::RawTable& properties, const char* key) {
    const auto written = properties.extract(key);
    const auto value = written.empty() ? NetValue() : NetValue::FromBytes(written.mapped());
    return value.Is<T>() ? std::optional(value.As<T>()) : std::nullopt;
}

std::string ReadText(ByteReader& from) {
    const std::string_view text = from.Text();
    if (text.size() > RoomLimits::text) throw BadBytes("a text is too long");
    return std::string(text);
}
}

RoomServer::RoomServer(Network& network, int mostPeers, GuardedLog::Write log)
    : network(network),
      refusals(log, "refusals"),
      drops(log, "clients dropped"),
      rooms(log, "rooms opened or closed"),
      sessions(mostPeers) {}

double RoomServer::Tick(double time) {
    // 1. While the server stood still, it could hear nobody.
    const double pause = now > 0 && time - now > longestRound ? time - now : 0;
    now = time;
    if (pause > 0)
        for (auto& session : sessions)
            if (session) {
                session->lastHeard += pause;
                session->opened += pause;
            }

    // 2. Do what is due.
    while (!bundles.empty() && bundles.front().due <= now) {
        Session* session = sessions[bundles.front().peer].get();
        if (session && session->statesDue <= now) SendStates(*session);  // due later: these went with a message, and new ones are waiting
        bundles.pop_front();
    }
    if (now >= nextLook) {
        nextLook = now + lookEvery;
        Look();
    }
    return bundles.empty() ? nextLook : std::min(nextLook, bundles.front().due);
}

void RoomServer::Opened(int peer, uint32_t host) {
    Closed(peer);  // peer numbers are reused, but no session passes to another client
    if (clientCount + 1 >= std::ssize(sessions) && !MakePlaceFor(host)) return network.Drop(peer);
    Neighbours& others = neighbours[host];
    sessions[peer] = std::make_unique<Session>(Session{.peer = peer, .host = host, .neighbours = &others, .opened = now, .lastHeard = now});
    if (++others.count == 1) others.number = ++lastAddress;  // shown in the lobby instead of the address
    ++clientCount;
}

// When all places are taken, the address with the most clients gives one up to an address with clearly fewer. With only one fewer, the two
// would just swap roles.
bool RoomServer::MakePlaceFor(uint32_t host) {
    const auto own = neighbours.find(host);
    const auto richest = std::ranges::max_element(neighbours, {}, [](auto& entry) { return entry.second.count; });
    if (richest->second.count < (own == neighbours.end() ? 0 : own->second.count) + 2) return false;

    // Drop its newest client outside a room, otherwise its newest client.
    const Session* last = nullptr;
    const auto rank = [](const Session& session) { return std::pair(session.room == nullptr, session.opened); };
    for (auto& session : sessions)
        if (session && session->host == richest->first && (!last || rank(*session) >= rank(*last))) last = session.get();
    const int peer = last->peer;
    network.Drop(peer);
    Closed(peer);
    return true;
}

void RoomServer::Closed(int peer) {
    if (!sessions[peer]) return;
    Session& session = *sessions[peer];
    Leave(session);
    Neighbours& others = *session.neighbours;
    // A client that has left isn't held against its neighbours: at least one client's share is left for them.
    if (--others.count == 0)
        neighbours.erase(session.host);
    else
        others.work.excess = std::min(others.work.excess, WorkPerSecond(others.count - 1) * workAtOnce);
    sessions[peer].reset();
    --clientCount;
}

void RoomServer::Received(int peer, ByteView message, bool reliable) {
    Session* session = sessions[peer].get();
    if (!session || session->IsLeaving()) return;

    // 1. Nobody may flood the others.
    session->lastHeard = now;
    session->bytes.Add(double(message.size()) + costOfMessage, bytesPerSecond, now);
    if (reliable) session->reliableBytes.Add(double(message.size()), quietPerSecond, now);
    if (session->bytes.excess > mostAtOnce) return End(*session, DisconnectCause::TooMuchTraffic);
    work = 1;
    isCrowded = false;

    // 2. The game's own client never sends malformed messages. Whatever goes wrong ends only the sender's connection.
    try {
        ByteReader from(message);
        const auto type = static_cast<ToServer>(from.Byte());
        const bool mayBeLost = type == ToServer::Ping || type == ToServer::States;
        if (reliable == mayBeLost) throw BadBytes("sent the wrong way");
        Handle(*session, type, from);
    } catch (const std::exception& error) {
        return End(*session, DisconnectCause::BadMessages, error.what());
    }

    // 3. Nor may anybody use up the server's time, or congest the others' connections.
    CheckWork(*session);
    if (isCrowded && session->room) EndTheLoud(*session->room);
}

void RoomServer::CheckWork(Session& sender) {
    Neighbours& all = *sender.neighbours;
    const double perSecond = WorkPerSecond(all.count);
    all.work.Add(work, perSecond, now);
    const double ownPerSecond = sender.room && sender.room->IsMaster(sender) ? workOfMasterPerSecond : workOfClientPerSecond;
    sender.work.Add(work, ownPerSecond, now);
    // Clients that cause no more than their own share stay.
    if (all.work.excess > perSecond * workAtOnce && sender.work.excess > ownPerSecond * workAtOnce)
        End(sender, DisconnectCause::TooMuchTraffic);
}

void RoomServer::EndTheLoud(HostedRoom& room) {
    for (Session* player : std::vector(room.Players()))
        if (player->reliableBytes.excess > mostQuietAtOnce) End(*player, DisconnectCause::TooMuchTraffic);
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

    // The rest concerns a room. This client may have lost it while the message was under way.
    HostedRoom* room = session.room;
    if (!room) return;
    session.lastActed = now;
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
            done = PutOut(session, from);
            break;
        case ToServer::States:
            return RelayStates(session, from);
        case ToServer::Away:
            return room->SetAway(session, from.Bool());
        default:
            throw BadBytes("unknown message");
    }
    work += double(room->TakeKeptRead()) / keptOfDelivery;
    if (!done)
        refusals.Tell(std::to_string(session.peer),
                      "refused: request " + std::to_string(int(type)) + " of " + session.name + " in room " + room->Name(), now);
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
        lobby = std::make_unique<Lobby>(
            Printable(application + " " + version), [this](Session& to, ByteView message) { Send(to, message); },
            [this](const Session& of) { return network.WaitingBytes(of.peer); });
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
    if (!from.AtEnd())  // the properties that players other than the master may write; without this list, all
        for (auto& key : options.openProperties.emplace(from.Byte())) key = ReadText(from);
    if (const auto key = TakeOut<std::string>(options.properties, ServerRoomKey::again); key && key->size() <= RoomLimits::text)
        options.key = *key;
    if (const auto seconds = TakeOut<double>(options.properties, ServerRoomKey::back); seconds >= 0.0)
        options.timeToReturn = std::min(*seconds, longestReturn);
    options.host = session.host;
    options.hostNumber = session.neighbours->number;
    options.opened = now;
    if (session.room) return;

    Lobby& lobby = *session.lobby;
    // When friends create rooms at the same time, each learns from this which rooms came earlier, and all go to the first one.
    lobby.TellAll(session);
    // Players who lost their room create it again by its key. All but the first of them enter that one here.
    if (const std::string remade = HostedRoom::NameFor(options.key); lobby.Find(remade))
        return EnterRoom(session, std::move(name), remade, /*returns=*/true);
    HostedRoom& room = lobby.Open(std::move(options));
    if (room.IsTooLarge()) {
        lobby.Close(room);
        throw BadBytes("the properties of its room are too large");
    }
    lobby.Leave(session);
    rooms.Tell(room.Name(), "room " + room.Name() + " opened: " + lobby.Name(), now);
    session.name = std::move(name);
    session.entered = now;
    room.Enter(session, /*created=*/true);
    lobby.Changed(room);
    lobby.TellChanges(now);  // at once, so that players who are about to create a similar room come here instead
}

void RoomServer::JoinRoom(Session& session, ByteReader& from) {
    std::string name = ReadText(from);
    const std::string wanted = ReadText(from), lostSession = from.AtEnd() ? "" : ReadText(from);
    if (session.room) return;

    // A player whose game has crashed returns in a new session, perhaps before the server misses the old one.
    if (const auto old = byToken.find(lostSession); old != byToken.end() && now - old->second->lastHeard > HostedRoom::mostSilence)
        End(*old->second, DisconnectCause::OtherConnection);
    if (HostedRoom* room = session.lobby->Find(wanted); room && !byToken.contains(lostSession)) room->Recognize(session, lostSession);
    EnterRoom(session, std::move(name), wanted, /*returns=*/false);
}

void RoomServer::EnterRoom(Session& session, std::string name, const std::string& wanted, bool returns) {
    Lobby& lobby = *session.lobby;
    lobby.Leave(session);
    HostedRoom* room = lobby.Find(wanted);
    const std::string refusal = room ? room->RefusalFor(session, returns, now) : "gone";
    if (!refusal.empty()) {
        Message news(ToClient::JoinFailed);
        news.to.Text(refusal);
        Send(session, news.bytes);
        return lobby.Enter(session);
    }
    session.name = std::move(name);
    session.entered = now;
    room->Enter(session, /*created=*/false);
    lobby.Changed(*room);
}

// A master may only put out players who have gone silent. Whoever plays, or is still loading the battle, stays.
bool RoomServer::PutOut(Session& master, ByteReader& from) {
    HostedRoom& room = *master.room;
    Session* player = room.Find(from.UInt16());
    if (!player || player == &master) return true;  // the player has already left
    if (!room.IsMaster(master) || now - player->entered < arrivalTime || now - player->lastActed < awayTime) return false;
    LeaveRoom(*player);
    room.Refuse(*player, now + putOutTime);
    Send(*player, Message(ToClient::PutOut).bytes);
    player->lobby->Enter(*player);
    return true;
}

void RoomServer::RelayStates(Session& sender, ByteReader& from) {
    const double perSecond = sender.room->IsMaster(sender) ? mastersStatesPerSecond : statesPerSecond;
    if (!sender.stateBytes.Take(double(from.Rest().size()), perSecond, perSecond * 2, now)) return;

    while (!from.AtEnd()) {
        const ByteView start = from.Rest();
        const int view = from.Int32();
        const double sendTime = from.Double();
        from.Block();
        const ByteView state = start.first(start.size() - from.Rest().size());
        constexpr double furthestClock = 10;  // seconds
        if (!sender.room->MayMove(sender, view) || !(std::abs(sendTime - now) < furthestClock)) continue;

        for (Session* player : sender.room->Players()) {
            if (player == &sender) continue;
            ++work;
            if (player->states.size() + state.size() > RoomLimits::unreliable) SendStates(*player);
            if (player->states.empty()) {
                player->states.push_back(uint8_t(ToClient::States));
                player->statesDue = now + bundleTime;
                bundles.push_back({player->statesDue, player->peer});
            }
            player->states.insert(player->states.end(), state.begin(), state.end());
        }
    }
}

// On a slow connection, states would delay calls and events. So the more of those are waiting for a client, the fewer bundles of states it
// gets: every third from 4 KB on, and every ninth from 16 KB. With fewer than one a second, its player wouldn't see who is firing.
void RoomServer::SendStates(Session& session) {
    if (session.states.empty()) return;
    const size_t held = std::min<size_t>(network.WaitingBytes(session.peer) / waitingBeforeStates, 4);
    if (held == 0 || ++session.bundles % (2 * held + 1) == 0) network.Send(session.peer, session.states, false);
    session.states.clear();
}

void RoomServer::Send(Session& session, ByteView message) {
    if (session.IsLeaving()) return;
    const size_t waiting = network.WaitingBytes(session.peer);
    if (waiting > someWaiting) isCrowded = true;
    if (waiting > mostWaiting) {
        LogDrop(session, tooSlow);
        session.endBy = now;  // the next Look drops it
        return;
    }
    network.Send(session.peer, message, true);
    work += 1 + double(message.size()) / bytesOfDelivery;
    SendStates(session);  // states and message share the datagram
}

void RoomServer::LeaveRoom(Session& session) {
    HostedRoom* room = session.room;
    if (!room) return;
    room->Leave(session, now);
    session.states.clear();
    session.lobby->Changed(*room);
    room->Look(now);
    CloseWhenOver(*session.lobby, *room);
}

void RoomServer::CloseWhenOver(Lobby& lobby, HostedRoom& room) {
    if (!room.IsOver(now)) return;
    rooms.Tell(room.Name() + " closed", "room " + room.Name() + " closed", now);
    lobby.Close(room);
}

void RoomServer::Leave(Session& session) {
    LeaveRoom(session);
    if (session.lobby) std::exchange(session.lobby, nullptr)->Leave(session);
    if (const auto found = byToken.find(session.token); found != byToken.end() && found->second == &session) byToken.erase(found);
}

void RoomServer::End(Session& session, DisconnectCause cause, const std::string& detail) {
    if (session.IsLeaving()) return;
    LogDrop(session, ToString(cause) + (detail.empty() ? "" : ", " + detail));
    SayGoodbye(session, cause);
    Leave(session);
}

void RoomServer::SayGoodbye(Session& session, DisconnectCause cause) {
    Message goodbye(ToClient::Goodbye);
    goodbye.to.Byte(uint8_t(cause));
    Send(session, goodbye.bytes);
    session.endBy = now + RoomLimits::silence;
    network.Close(session.peer);
}

// When too much is waiting for all clients together, those with the most are dropped until no more than half of the limit is left.
void RoomServer::DropTheSlowest() {
    size_t all = 0;
    std::vector<std::pair<size_t, Session*>> slow;
    for (auto& session : sessions) {
        const size_t waiting = session ? network.WaitingBytes(session->peer) : 0;
        if (waiting > 0) slow.push_back({waiting, session.get()});
        all += waiting;
    }
    if (all <= mostWaitingTogether) return;
    std::ranges::sort(slow, std::greater());
    for (auto& [waiting, session] : slow) {
        if (all <= mostWaitingTogether / 2) return;
        all -= waiting;
        LogDrop(*session, tooSlow);
        session->endBy = now;
    }
}

void RoomServer::Look() {
    for (GuardedLog* log : {&refusals, &drops, &rooms}) log->SumUp(now);
    DropTheSlowest();
    for (auto& session : sessions) {
        if (!session) continue;
        const bool isStranger = session->token.empty(), isAlone = session->room && session->room->Players().size() == 1;
        // A client that has just greeted is silent until the answer arrives, a round trip later. In a room there is less patience, because
        // others are waiting.
        const double patience = !session->room ? timeToGreet : isAlone ? RoomLimits::silenceAlone : RoomLimits::silence;
        const bool isSilent = now - session->lastHeard > patience;
        if (network.WaitingBytes(session->peer) <= muchWaiting)
            session->crowdedSince = INFINITY;
        else
            session->crowdedSince = std::min(session->crowdedSince, now);
        const bool isSlow = now - session->crowdedSince > timeToFollow;
        if (!isSilent && !isSlow && now < session->endBy) continue;
        if (!session->IsLeaving()) LogDrop(*session, isSlow ? tooSlow : isStranger ? "it never greeted" : "silent");
        session->endBy = now;
        const int peer = session->peer;
        network.Drop(peer);
        Closed(peer);
    }
    for (auto& [key, lobby] : lobbies) {
        std::vector<HostedRoom*> rooms;  // a copy, because some rooms are closed in the loop
        for (auto& [name, room] : lobby->Rooms()) rooms.push_back(room.get());
        for (HostedRoom* room : rooms) {
            if (room->Look(now)) lobby->Changed(*room);
            CloseWhenOver(*lobby, *room);
        }
        lobby->TellChanges(now);
    }
    std::erase_if(lobbies, [](auto& entry) { return entry.second->Empty(); });
}

void RoomServer::LogDrop(const Session& session, const std::string& cause) {
    const in_addr address{session.host};
    std::string who = "client at " + std::string(inet_ntoa(address));
    if (session.room) who += ", " + session.name + " in room " + session.room->Name() + ",";
    drops.Tell(std::to_string(session.peer), who + " dropped: " + cause, now);
}

// Everybody gets a goodbye before anybody leaves a room: a game with company in its battle returns to it later, and one that was left
// alone wouldn't.
void RoomServer::Stop() {
    for (auto& session : sessions)
        if (session && !session->IsLeaving()) SayGoodbye(*session, DisconnectCause::ServerStopped);
}

int RoomServer::RoomCount() const {
    size_t count = 0;
    for (auto& [key, lobby] : lobbies) count += lobby->Rooms().size();
    return int(count);
}

std::string RoomServer::Listing() const {
    std::ostringstream text;
    text << clientCount << " clients connected\n";
    for (auto& [key, lobby] : lobbies)
        for (auto& [name, room] : lobby->Rooms()) {
            text << "room " << name << ": " << lobby->Name() << ", " << room->Players().size() << " players\n";
            for (const Session* player : room->Players())
                text << "    " << Printable(player->name) << (room->IsMaster(*player) ? " (master)" : "") << '\n';
        }
    return text.str();
}
