#pragma once

// The id of a networked object tells who owns it, so spawn messages need to carry nothing else.
//     1 to 999               objects that are part of a scene: the room's
//     n * 1000 + p           the room's, made at run time by the master with player number p
//     a billion more         the objects of player p
// Nobody's counter n goes back, so ids are never used twice in a room, and successive masters can't collide.
// The room's objects belong to whoever is the master now.
using ViewId = int;

namespace ViewIds {
inline constexpr int step = 1000, playersOwn = 1'000'000'000, mostPerPlayer = playersOwn / step - 1;

constexpr ViewId OfRoom(int master, int n) {
    return n * step + master;
}
constexpr ViewId OfPlayer(int player, int n) {
    return playersOwn + n * step + player;
}
constexpr int Owner(ViewId id) {  // 0: the room
    return id >= playersOwn ? id % step : 0;
}
constexpr bool IsPartOfScene(ViewId id) {
    return id > 0 && id < step;
}
}
