#pragma once

#include <string>

enum class MapId;

// The battle that this device is in, kept on its disk until the player leaves it. A game that finds one there has crashed in it, and
// returns to the place that the room keeps for him.
namespace LostBattle {
void Remember();
void Forget();

struct Way {
    std::string room, session;  // by the session the room server knows him again. Empty: there is no battle to return to
};
Way TakeWayBack(MapId map);  // once, and if he wants to fight there again in the same mode, with a vehicle of the same group
}
