#pragma once

#include "engine/net/Bytes.h"

// What clients and the room server say to each other. The first byte of a message names it.
// Texts have their length first, "value" and "table" are as NetValue writes them.

enum class ToServer : uint8_t {
    Hello,                // protocol version byte, session token, application id, version string
    Ping,                 // the client's own time, double
    CreateRoom,           // player name, open, visible bool, most players byte, table of properties, count byte, lobby-visible keys;
                          // then maybe count byte, the keys that others than the master may write: without this part they may write all
    JoinRoom,             // player name, room name; after a crash of the game also the session token that it had in this room
    SetRoomProperties,    // table
    SetPlayerProperties,  // table
    SetRoomAccess,        // open, visible bool; only from the master
    Call,                 // sending time double, view int32, name, buffered bool, value (array of arguments)
    Raise,                // sending time double, which only older games read, code byte, Receivers byte, Caching byte, count byte, player
                          // numbers uint16, value
    DestroyView,          // view int32
    PutOut,               // player number uint16; only from the master
    States,               // unreliable: any number of: view int32, sending time double, length uint16, bytes
    Away,                 // bool: whether its player has turned to another application
};

enum class ToClient : uint8_t {
    Welcome,  // server time double
    Pong,     // the client's time from its ping, server time, both double
    Rooms,  // the lobby's list or its changes: list anew bool, last part bool, count uint16 of: name, exists bool, then open bool, players,
            // most players byte, table
    Joined,  // created bool, name, own number, master uint16, open, visible bool, most players byte, table, count byte of: number uint16,
             // name, table; then maybe the keys that others than the master may write, as in CreateRoom
    JoinFailed,        // reason
    PlayerJoined,      // number uint16, name
    PlayerLeft,        // number, new master uint16
    RoomProperties,    // sender uint16, table
    PlayerProperties,  // player uint16, table
    RoomAccess,        // open, visible bool
    Called,            // sender uint16, sending time double, view int32, name, value
    Raised,            // sender uint16, sending time double, code byte, value
    ViewDestroyed,     // view int32
    PutOut,            // the master put this client out; it is in the lobby again
    Goodbye,           // DisconnectCause byte; the connection ends now
    States,            // unreliable: as sent
    MasterChanged,     // number uint16
};

enum class Receivers : uint8_t { Others, All, Master, Listed };

// What the room keeps of a raised event for those who join later.
enum class Caching : uint8_t {
    None,
    AddAsSender,  // goes when its sender leaves the room
    AddForRoom,   // stays; only the master may
    Remove,       // reaches nobody; removes the kept events of its code whose content holds all its keys with equal values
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
inline constexpr const char* oldestGame = "1.1";                          // which speaks it: the game server asks older ones to update
inline constexpr int mostPlayers = 32, lastPlayerNumber = 899;            // numbers from 900 on belong to bots
inline constexpr size_t fromClient = 32 * 1024, fromServer = 128 * 1024;  // bytes of a reliable message
inline constexpr size_t unreliable = 1200;                                // fits one packet
inline constexpr size_t text = 100;                                       // names, tokens, version strings

// Seconds without a word until the other side counts as gone. Who is alone in his room holds up nobody.
#ifdef WAIT_AT_BREAKPOINTS
inline constexpr double silence = 300, silenceAlone = 300;
#else
inline constexpr double silence = 3, silenceAlone = 15;
#endif
}
