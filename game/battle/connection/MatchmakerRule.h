#pragma once

#include <map>
#include <string>

#include "game/bots/brain/BotBehaviours.h"
#include "game/options/Json.h"

namespace Matchmaking {
// How likely a player comes into a room of each level, as weights. "Normal" is the level of his vehicle's group, "before last" two below
// and "after next" two above.
struct MatchmakerRule {
    int battlesLimit = 0;  // it holds for vehicles with fewer battles
    int beforeLastChance = 0, lastChance = 0, normalChance = 0, nextChance = 0, afterNextChance = 0;
    // Weights of the kinds of bots in the player's room, by his vehicle's group less the room's level: -2 where the room is two levels
    // above his vehicle.
    std::map<int, std::map<BotBehaviours, int>> botTypeChances;

    static MatchmakerRule FromDictionary(const Json& dict);
    std::string ToString() const;
};
}
