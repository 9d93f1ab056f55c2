#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "servers/gameserver/catalogue/Reward.h"

// What a quest can ask for.
struct QuestKind {
    const char* name;               // in quests.json, and of the game's counter
    const char* counter = nullptr;  // among those that come with a battle's events. None: Quests.cpp has a line that reckons it
};
inline constexpr QuestKind questKinds[] = {{"Revenge"},
                                           {"MaxKillsInARowPerBattle"},
                                           {"Frags"},
                                           {"EarnedHeals"},
                                           {"Mileage", "odometer"},
                                           {"Shoots", "shoots"},
                                           {"Hits", "hits"},
                                           {"GivenDamage", "givenDamage"},
                                           {"Shoots_SACLOS", "shootsSaclos"},
                                           {"Hits_SACLOS", "hitsSaclos"},
                                           {"GivenDamage_SACLOS", "givenDamageSaclos"}};

struct QuestEntry {
    std::string name;  // one of questKinds
    int amount = 1;
    Price reward, vipReward;
};

constexpr int questsADay = 3;

// prizes.json and quests.json: what a player comes back for.
struct Prizes {
    std::vector<Reward> days;  // the cycle of daily bonuses
    int levelSilver = 0;       // for reaching a level: this times the level,
    float levelGold = 0;       // and this times the level

    std::vector<Reward> sectors;  // of the wheel
    std::vector<int> sectorWeights;
    int wheelTurns = 0;    // a day
    double wheelRest = 0;  // seconds between two

    std::array<std::vector<QuestEntry>, questsADay> quests;  // each of a day's quests is drawn from a list of its own
    std::map<std::string, std::vector<Price>> weekAwards;    // by area: for the places 1, 2, 3, and 4 to 10

    // Adds its sections to the document that the game reads at its start.
    static Prizes Read(const Section& file, const Section& quests, Json& options);
};
