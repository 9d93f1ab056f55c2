#pragma once

#include <string>

#include "engine/net/Meter.h"
#include "engine/net/NetValue.h"
#include "engine/net/RoomProtocol.h"

class Lobby;
class HostedRoom;

// A message under construction.
struct Message {
    Bytes bytes;
    ByteWriter to{bytes};
    explicit Message(ToClient type) { to.Byte(static_cast<uint8_t>(type)); }
    Message(const Message&) = delete;
};

// All clients behind one address of the network: a school, or one hostile machine.
struct Neighbours {
    int count = 0;
    int number = 0;  // stands for the address in the lobby's list, where nobody shall read that
    Meter work;
};

// A connected client.
struct Session {
    int peer = 0;
    uint32_t host = 0;  // its address
    Neighbours* neighbours = nullptr;
    double opened = 0, lastHeard = 0;
    double endBy = INFINITY;  // it has been told to go, and goes by force then
    bool IsLeaving() const { return endBy < INFINITY; }
    double crowdedSince = INFINITY;  // since when more waits for it than it takes

    Meter bytes, reliableBytes, stateBytes;  // sent by this client
    Meter work;                              // of the server for this client

    // A client that is sent something of its own may answer it, and what it sends then doesn't count as loud (RoomServer.cpp). So a player
    // who is hit by many small shots may tell all each time what he has lost.
    void AllowAnswer(size_t bytes) {
        constexpr double answer = 2;  // times as long as what it was sent
        reliableBytes.excess = std::max(0.0, reliableBytes.excess - answer * static_cast<double>(bytes));
    }

    std::string token;  // the random text with which it greets, also when it connects anew; empty until then
    Lobby* lobby = nullptr;
    HostedRoom* room = nullptr;  // none: in the lobby

    // In the lobby.
    uint64_t newsHeard = 0;  // number of the last of the lobby's news that it was sent
    uint64_t listEnd = 0;    // and of the last that was there when it came

    // In the room.
    int number = 0;
    double entered = 0, lastActed = 0;  // when it came, and last said anything there
    bool isAway = false;                // its player has turned to another application
    std::string name;
    NetValue::RawTable properties;

    Bytes states;  // of other players' objects, sent together a little later
    double statesDue = 0;
    size_t bundles = 0;  // of states, counted while calls wait for it: only some are sent then
};
