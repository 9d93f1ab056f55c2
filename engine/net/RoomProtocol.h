#pragma once

#include "engine/net/Bytes.h"

// The messages between clients and the room server. The first byte is the message's type. Texts are prefixed with their length; "value" and
// "table" are encoded by NetValue.

enum class ToServer : uint8_t {
    Hello,                // protocol version byte, session token, application id, version string
    Ping,                 // the client's own time, double
    CreateRoom,           // player name, open, visible bool, most players byte, table of properties, count byte, lobby-visible keys;
                          // optionally count byte, the keys that players other than the master may write: without this part, they
                          // may write all
    JoinRoom,             // player name, room name; after a crash of the game, the session token that it had in this room
    SetRoomProperties,    // table
    SetPlayerProperties,  // table
    SetRoomAccess,        // open, visible bool; only from the master
    Call,                 // sending time double, view int32, name, buffered bool, value (array of arguments)
    Raise,                // sending time double (read only by older games), code byte, Receivers byte, Caching byte, count byte, player
                          // numbers uint16, value
    DestroyView,          // view int32
    PutOut,               // player number uint16; only from the master
    States,               // unreliable: any number of: view int32, sending time double, length uint16, bytes
    Away,                 // bool: whether the player has switched to another application
};

enum class ToClient : uint8_t {
    Welcome,           // server time double
    Pong,              // the client's time from its ping, server time, both double
    Rooms,             // the lobby's list or its changes: starts a new list bool, last part bool, count uint16 of: name, exists bool;
                       // if it exists, open bool, players, most players byte, table
    Joined,            // created bool, name, own number, master uint16, open, visible bool, most players byte, table, count byte of:
                       // number uint16, name, table; optionally the keys that players other than the master may write, as in CreateRoom
    JoinFailed,        // reason
    PlayerJoined,      // number uint16, name
    PlayerLeft,        // number, new master uint16
    RoomProperties,    // sender uint16, table
    PlayerProperties,  // player uint16, table
    RoomAccess,        // open, visible bool
    Called,            // sender uint16, sending time double, view int32, name, value
    Raised,            // sender uint16, sending time double, code byte, value
    ViewDestroyed,     // view int32
    PutOut,            // the master has put this client out; it is back in the lobby
    Goodbye,           // DisconnectCause byte; the connection ends now
    States,            // unreliable: in the form in which they were sent
    MasterChanged,     // number uint16
};

// The only properties of a room that mean anything to the server.
namespace ServerRoomKey {
inline constexpr const char* level = "lv";   // players choose a room by it, so not even its master may change it afterwards
inline constexpr const char* back = "back";  // for how many seconds the place of a player who lost the connection is kept
// The room's key, which the server tells its players. If the room is lost, they create one with this key: the first of them makes it again,
// and the others enter it. The room's name wouldn't do: the lobby lists it, so a stranger could make the room before them.
inline constexpr const char* again = "again";
inline constexpr const char* host = "host";  // only in the lobby's list: a number that stands for the creator's address
}

enum class Receivers : uint8_t { Others, All, Master, Listed };

// What the room keeps of a raised event for players who join later.
enum class Caching : uint8_t {
    None,
    AddAsSender,  // kept until its sender leaves the room
    AddForRoom,   // kept as long as the room; only the master may do this
    Remove,       // reaches nobody; removes the kept events with this code whose content has all its keys with equal values
};

enum class DisconnectCause : uint8_t {
    None,
    ServerUnreachable,
    VersionRefused,
    TimedOut,
    ServerStopped,
    OtherConnection,  // the same session connected again
    TooMuchTraffic,
    BadMessages,
    InBackground,
};
const char* ToString(DisconnectCause cause);

namespace RoomLimits {
inline constexpr uint8_t protocolVersion = 2;
inline constexpr const char* oldestGame = "1.1";                          // that speaks it; the game server asks older ones to update
inline constexpr int mostPlayers = 32, lastPlayerNumber = 899;            // bots have numbers from 900 on
inline constexpr size_t fromClient = 32 * 1024, fromServer = 128 * 1024;  // bytes of a reliable message
inline constexpr size_t unreliable = 1200;                                // fits into one packet
inline constexpr size_t text = 100;                                       // names, tokens, version strings

// Seconds of silence after which the other side counts as gone. A player who is alone in a room holds up nobody, and gets longer.
#ifdef WAIT_AT_BREAKPOINTS
inline constexpr double silence = 300, silenceAlone = 300;
#else
inline constexpr double silence = 3, silenceAlone = 15;
#endif
}
