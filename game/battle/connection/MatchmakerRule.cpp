#include "game/battle/connection/MatchmakerRule.h"

#include "game/foundation/tools/Format.h"
#include "game/link/requests/JsonPrefs.h"

Matchmaking::MatchmakerRule Matchmaking::MatchmakerRule::FromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    MatchmakerRule rule;
    prefs.Read("battlesLimit", rule.battlesLimit);
    prefs.Read("beforeLastRoomChance", rule.beforeLastChance);
    prefs.Read("lastRoomChance", rule.lastChance);
    prefs.Read("normalRoomChance", rule.normalChance);
    prefs.Read("nextRoomChance", rule.nextChance);
    prefs.Read("afterNextRoomChance", rule.afterNextChance);

    // The keys above say where the room is, seen from the vehicle's group. Those for bots say where the vehicle's group is, seen from the
    // room: "BeforeLast" means that the vehicle is two levels below the room.
    const char* const distances[] = {"BeforeLastRoomChance", "LastRoomChance", "NormalRoomChance", "NextRoomChance", "AfterNextRoomChance"};
    for (int distance = -2; distance <= 2; ++distance) {
        auto& chances = rule.botTypeChances[distance];
        const std::string key = std::string("Bot") + distances[distance + 2];
        chances[BotBehaviours::Target] = prefs.ValueInt("target" + key);
        chances[BotBehaviours::Fighter] = prefs.ValueInt("fighter" + key);
        chances[BotBehaviours::Agressor] = prefs.ValueInt("agressor" + key);
    }
    return rule;
}

std::string Matchmaking::MatchmakerRule::ToString() const {
    return Format("battlesLimit={0}, beforeLast={1}, last={2}, normal={3}, next={4}, afterNext={5}", battlesLimit, beforeLastChance,
                  lastChance, normalChance, nextChance, afterNextChance);
}
