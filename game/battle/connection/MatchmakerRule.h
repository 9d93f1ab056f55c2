#pragma once

#include <map>
#include <string>

#include "game/battle/course/BotBehaviours.h"
#include "game/foundation/tools/Json.h"

namespace Matchmaking {
// Weights for the level of the player's next room. "Normal" is the level of the vehicle's group. "Last" and "before last" are one and
// two levels below it, "next" and "after next" one and two above.
struct MatchmakerRule {
    int battlesLimit = 0;  // the rule applies to vehicles with fewer battles
    int beforeLastChance = 0, lastChance = 0, normalChance = 0, nextChance = 0, afterNextChance = 0;
    // Weights for the kinds of bots in the player's room, by the vehicle's group minus the room's level: -2 means that the room is two
    // levels above the vehicle.
    std::map<int, std::map<BotBehaviours, int>> botTypeChances;

    static MatchmakerRule FromDictionary(const Json& dict);
    std::string ToString() const;
};
}
