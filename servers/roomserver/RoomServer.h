#pragma once

#include <deque>
#include <unordered_map>

#include "engine/net/GuardedLog.h"
#include "servers/roomserver/Lobby.h"

// Keeps track of the clients and limits what each may do. Messages come in through Received and go out through the given Network, which
// tests replace.
class RoomServer {
public:
    struct Network {
        virtual ~Network() = default;
        virtual void Send(int peer, ByteView message, bool reliable) = 0;
        virtual void Close(int peer) = 0;  // once everything that was sent has arrived; Closed follows
        virtual void Drop(int peer) = 0;   // at once; Closed doesn't follow
        virtual size_t WaitingBytes(int peer) const = 0;
    };

    // One of the network's places always stays free: a newcomer gets it until it is clear whether they may stay.
    RoomServer(Network& network, int mostPeers, GuardedLog::Write log);

    double Tick(double now);               // call it first in each round; returns when it is needed next. Both in seconds, above 0
    void Opened(int peer, uint32_t host);  // `host` is its network address
    void Received(int peer, ByteView message, bool reliable);
    void Closed(int peer);

    void Stop();  // says goodbye to everybody
    int ClientCount() const { return clientCount; }
    int RoomCount() const;
    std::string Listing() const;  // rooms and players, for people to read

private:
    // When a client is sent the states that were collected for it.
    struct Bundle {
        double due;
        int peer;
    };

    void Handle(Session& session, ToServer type, ByteReader& from);
    void Greet(Session& session, ByteReader& from);
    void CreateRoom(Session& session, ByteReader& from);
    void EnterRoom(Session& session, std::string name, const std::string& wanted, bool returns);
    void JoinRoom(Session& session, ByteReader& from);
    bool PutOut(Session& master, ByteReader& from);
    void RelayStates(Session& sender, ByteReader& from);
    void SendStates(Session& session);

    bool MakePlaceFor(uint32_t host);
    void CheckWork(Session& sender);
    void EndTheLoud(HostedRoom& room);
    void DropTheSlowest();
    void CloseWhenOver(Lobby& lobby, HostedRoom& room);
    void Send(Session& session, ByteView message);
    void LeaveRoom(Session& session);
    void Leave(Session& session);  // both room and lobby
    void End(Session& session, DisconnectCause cause, const std::string& detail = "");
    void SayGoodbye(Session& session, DisconnectCause cause);
    void LogDrop(const Session& session, const std::string& cause);
    void Look();  // drops clients that are silent, too slow or should have left, and updates the lobbies

    Network& network;
    GuardedLog refusals, drops, rooms;
    std::vector<std::unique_ptr<Session>> sessions;  // by peer
    std::unordered_map<std::string, Session*> byToken;
    std::map<std::pair<std::string, std::string>, std::unique_ptr<Lobby>> lobbies;  // by application and version
    std::unordered_map<uint32_t, Neighbours> neighbours;                            // by address
    std::deque<Bundle> bundles;
    double now = 0, nextLook = 0;
    double work = 0;         // deliveries that the current message has caused
    bool isCrowded = false;  // the current message went to a player for whom much is waiting already
    int clientCount = 0, lastAddress = 0;
};
