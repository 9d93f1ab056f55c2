#pragma once

#include <string>

enum class MapId;

// The battle that this device is in, saved on disk until the player leaves it. If one is still there later, the game crashed in it, and the
// player can return to the place that the room keeps.
namespace LostBattle {
void Remember();
void Forget();

struct Way {
    std::string room, session;  // the session identifies the player to the room server; both are empty if there is no battle to return to
};
Way TakeWayBack(MapId map);  // only once, and only for the same map, mode and vehicle group
}
