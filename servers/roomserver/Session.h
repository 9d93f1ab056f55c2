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
    explicit Message(ToClient type) { to.Byte(uint8_t(type)); }
    Message(const Message&) = delete;
};

// All clients behind one network address: a school, or one hostile machine.
struct Neighbours {
    int count = 0;
    int number = 0;  // stands for the address in the lobby's list, which mustn't reveal it
    Meter work;
};

// A connected client.
struct Session {
    int peer = 0;
    uint32_t host = 0;  // its address
    Neighbours* neighbours = nullptr;
    double opened = 0, lastHeard = 0;
    double endBy = INFINITY;  // when it is dropped; set once it has been told to leave
    bool IsLeaving() const { return endBy < INFINITY; }
    double crowdedSince = INFINITY;  // since when too much has been waiting for it

    Meter bytes, reliableBytes, stateBytes;  // sent by this client
    Meter work;                              // deliveries that it has caused

    // A client may answer messages that are addressed to it, and its answers don't count as loud (RoomServer.cpp). So a player who is hit
    // by many small shots can report each loss to everybody.
    void AllowAnswer(size_t bytes) {
        constexpr double answer = 2;  // times the size of what it was sent
        reliableBytes.excess = std::max(0.0, reliableBytes.excess - answer * double(bytes));
    }

    std::string token;  // a random text from its greeting, the same after it connects again; empty before the greeting
    Lobby* lobby = nullptr;
    HostedRoom* room = nullptr;  // null: in the lobby

    // In the lobby.
    uint64_t newsHeard = 0;  // number of the latest lobby news that it was sent
    uint64_t listEnd = 0;    // number of the latest news when its list began

    // In the room.
    int number = 0;
    double entered = 0, lastActed = 0;  // when it entered, and when it last sent anything there
    bool isAway = false;                // its player has switched to another application
    std::string name;
    NetValue::RawTable properties;

    Bytes states;  // of other players' objects, collected to be sent together
    double statesDue = 0;
    size_t bundles = 0;  // bundles of states, counted while other messages are waiting for it: it gets only some of them then
};
