#include "game/battle/connection/GameDataBots.h"

#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "game/link/requests/JsonPrefs.h"

void GameData::ReadBots(const JsonPrefs& options) {
    const JsonPrefs data(options.ValueObjectDict("BotSettings"));
    data.Read("isBotsEnabled", isBotsEnabled);
    Realtime().playsAlone = isBotsEnabled;  // with bots, a battle can go on while the room server is silent
    data.Read("botLifetime", botLifetime);
    data.Read("minBotCount", minBotCount);
    data.Read("maxBotCount", maxBotCount);
    data.Read("minBotEngageDelay", minBotEngageDelay);
    data.Read("maxBotEngageDelay", maxBotEngageDelay);
    data.Read("targetHumanChance", targetHumanChance);
    minBotCount = std::min(minBotCount, mostBots);
    maxBotCount = std::min(maxBotCount, mostBots);
}
