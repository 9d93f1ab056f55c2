#pragma once

#include <map>
#include <string>

#include "game/bots/brain/BotBehaviours.h"
#include "game/foundation/options/Json.h"

namespace Matchmaking {
// Into rooms of which level a player comes, as weights, by how far the level is from the vehicle's own group.
struct MatchmakerRule {
    int battlesLimit = 0;  // it holds for vehicles with fewer battles
    int beforeLastChance = 0, lastChance = 0, normalChance = 0, nextChance = 0, afterNextChance = 0;
    std::map<int, std::map<BotBehaviours, int>> botTypeChances;  // by the same distance, -2 to 2

    static MatchmakerRule FromDictionary(const Json& dict);
    std::string ToString() const;
};
}
