#pragma once

class JsonPrefs;

// What the game server configures about bots.
namespace GameData {
inline bool isBotsEnabled = false;
inline constexpr int mostBots = 9;  // each bot needs a layer of its own, from "Bot1" to "Bot9"
inline float botLifetime = 300;     // seconds after which a bot leaves the battle
// In a room. As many bots as the first number come at once and keep their places. More come one by one, and make way for players.
inline int minBotCount = 0, maxBotCount = 0;
inline int minBotEngageDelay = 0, maxBotEngageDelay = 0;  // seconds between the arrivals of two bots
inline int targetHumanChance = 0;                         // percent; how likely a bot hunts only people for a while

void ReadBots(const JsonPrefs& options);
}
