#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "servers/gameserver/catalogue/Reward.h"

struct QuestEntry {
    std::string name;  // "Revenge", or that of the BattleCounter to be reached
    int amount = 1;
    Price reward, vipReward;
};

constexpr int questsADay = 3;

// prizes.json and quests.json: what a player comes back for.
struct Prizes {
    std::vector<Reward> days;  // the cycle of daily bonuses
    int levelSilver = 0;       // for reaching a level, times that level
    float levelGold = 0;       // the same

    std::vector<Reward> sectors;  // of the wheel
    std::vector<int> sectorWeights;
    int wheelTurns = 0;    // per day
    double wheelRest = 0;  // seconds between two turns

    std::array<std::vector<QuestEntry>, questsADay> quests;  // each of a day's quests comes from a list of its own
    std::map<std::string, std::vector<Price>> weekAwards;    // by area: for the places 1, 2, 3, and 4 to 10

    // Adds its sections to the document that the game reads at its start.
    static Prizes Read(const Section& file, const Section& quests, Json& options);
};
