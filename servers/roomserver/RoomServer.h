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

    // One of the network's places stays free, for a newcomer until it is clear whether he may stay.
    RoomServer(Network& network, int mostPeers, GuardedLog::Write log);

    double Tick(double now);               // first in each turn of the server's loop; gives when it is next needed. Seconds, above 0
    void Opened(int peer, uint32_t host);  // `host`: its address
    void Received(int peer, ByteView message, bool reliable);
    void Closed(int peer);

    void Stop();  // says goodbye to everybody
    int ClientCount() const { return clientCount; }
    int RoomCount() const;
    std::string Listing() const;  // rooms and players, for people

private:
    // When a client gets the states that were gathered for it.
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

    bool FindPlaceFor(uint32_t host);
    void CheckWork(Session& sender);
    void EndTheLoud(HostedRoom& room);
    void DropTheSlowest();
    void CloseWhenOver(Lobby& lobby, HostedRoom& room);
    void Send(Session& session, ByteView message);
    void LeaveRoom(Session& session);
    void Leave(Session& session);  // room and lobby
    void End(Session& session, DisconnectCause cause, const std::string& detail = "");
    void SayGoodbye(Session& session, DisconnectCause cause);
    void LogDrop(const Session& session, const std::string& cause);
    void Look();  // for clients that are silent, too slow or should have gone

    Network& network;
    GuardedLog refusals, drops, rooms;
    std::vector<std::unique_ptr<Session>> sessions;  // by peer
    std::unordered_map<std::string, Session*> byToken;
    std::map<std::pair<std::string, std::string>, std::unique_ptr<Lobby>> lobbies;  // by application and version
    std::unordered_map<uint32_t, Neighbours> neighbours;                            // by address
    std::deque<Bundle> bundles;
    double now = 0, nextLook = 0;
    double work = 0;         // deliveries that the message at hand has made
    bool isCrowded = false;  // that message went to a player for whom much waits already
    int clientCount = 0, lastAddress = 0;
};
