#pragma once

#include <deque>
#include <unordered_map>

#include "engine/net/GuardedLog.h"
#include "servers/roomserver/Lobby.h"

// Who is connected, and what each may do. Everything comes in through Received; what goes out goes through the network
// that it is given, so tests can take its place.
class RoomServer {
public:
    struct Network {
        virtual ~Network() = default;
        virtual void Send(int peer, ByteView message, bool reliable) = 0;
        virtual void Close(int peer) = 0;  // when all that was sent has arrived; Closed follows
        virtual void Drop(int peer) = 0;   // at once, without a word
        virtual size_t WaitingBytes(int peer) const = 0;
    };

    RoomServer(Network& network, int mostPeers, GuardedLog::Write log);

    double Tick(double now);  // first in each round; gives when the next thing is due. Seconds, above 0
    void Opened(int peer);
    void Received(int peer, ByteView message, bool reliable);
    void Closed(int peer);

    void Stop();  // says goodbye to everybody
    int ClientCount() const { return clientCount; }
    std::string Listing() const;  // rooms and players, for people

private:
    struct Bundle {
        double due;
        int peer;
    };

    void Handle(Session& session, ToServer type, ByteReader& from);
    void Greet(Session& session, ByteReader& from);
    void CreateRoom(Session& session, ByteReader& from);
    void JoinRoom(Session& session, ByteReader& from);
    void PutOut(Session& master, ByteReader& from);
    void RelayStates(Session& sender, ByteReader& from);
    void SendStates(Session& session);

    void Send(Session& session, ByteView message);
    void LeaveRoom(Session& session);
    void Leave(Session& session);  // room and lobby
    void End(Session& session, DisconnectCause cause);
    void Look();  // for clients that are silent, too slow or should have gone

    Network& network;
    GuardedLog refusals, rooms;
    std::vector<std::unique_ptr<Session>> sessions;  // by peer
    std::unordered_map<std::string, Session*> byToken;
    std::map<std::pair<std::string, std::string>, std::unique_ptr<Lobby>> lobbies;  // by application and version
    std::deque<Bundle> bundles;
    double now = 0, nextLook = 0;
    int clientCount = 0;
};
