#pragma once

#include <string>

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

// A connected client.
struct Session {
    int peer = 0;
    double opened = 0, lastHeard = 0;
    double allowance = 0;     // bytes it may still send now; grows with time
    double endBy = INFINITY;  // it has been told to go, and goes by force then

    std::string token;  // empty until it has greeted
    Lobby* lobby = nullptr;
    HostedRoom* room = nullptr;  // none: in the lobby

    // In the room.
    int number = 0;
    std::string name;
    NetValue::RawTable properties;

    Bytes states;  // of other players' objects, sent together a little later
    double statesDue = 0;
};
