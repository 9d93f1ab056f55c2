#pragma once

// The id of a networked object tells who owns it, so spawn messages needn't carry that.
//     1 to 999                       objects that are part of a scene; the room owns them
//     n * 1000 + p                   the room's, made at run time by the master with player number p
//     1,000,000,000 + n * 1000 + p   the objects of player p
// No player's counter n ever goes back. So ids are never reused in a room, and those of successive masters can't collide.
// The room's objects belong to the current master.
using ViewId = int;

namespace ViewIds {
inline constexpr int step = 1000, playersOwn = 1'000'000'000, mostPerPlayer = playersOwn / step - 1;

constexpr ViewId OfRoom(int master, int n) {
    return n * step + master;
}
constexpr ViewId OfPlayer(int player, int n) {
    return playersOwn + n * step + player;
}
constexpr int Maker(ViewId id) {  // the player on whose device it was made; not for parts of a scene
    return id % step;
}
constexpr int Owner(ViewId id) {  // 0: the room
    return id >= playersOwn ? Maker(id) : 0;
}
constexpr bool IsPartOfScene(ViewId id) {
    return id > 0 && id < step;
}
}
