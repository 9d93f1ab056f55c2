#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"
#include "game/link/profile/Quest.h"

class JsonPrefs;

namespace Http {
// Returns none if there is no quest, or one that this version doesn't know, which is logged.
std::optional<Quest> ReadQuest(const JsonPrefs& answer, const std::string& key);

// How a battle ended for the local player, according to the game server.
struct BattleResult {
    int place = 100;                                           // from 1; above GameData::maxPlayers: none
    bool isProperBattleEnd = false, isEnoughPlayers = false;   // the player stayed until its end; it had other players
    ProfileInfo::Price award = ProfileInfo::Price::Silver(0);  // for the place
    // ...Base: without VIP status. ...VIP: the whole amount with it.
    int gold = 0, silverBase = 0, silverVIP = 0, experienceBase = 0, experienceVIP = 0, fuel = 0;
    int speedBoosters = 0, reloadBoosters = 0, attackBoosters = 0, heals = 0, mines = 0, missiles = 0;
    int shoots = 0, shootsSaclos = 0, shootsIrcm = 0, hits = 0, hitsSaclos = 0, takenHits = 0, takenHitsSaclos = 0;
    int givenDamage = 0, givenDamageSaclos = 0, takenDamage = 0, takenDamageSaclos = 0;
    int frags = 0, deaths = 0;
    float mileage = 0;
    bool isBattleAsVip = false, isDoubleExp = false, isNewbie = false;
    int maxKillsInARow = 0;
    bool isAllQuestsCompleted = false;  // already before this battle, which then had no quest
    std::optional<Quest> quest;
    ProfileInfo::Price questAll = ProfileInfo::Price::Gold(0);  // for the last of the day's quests

    int Accuracy() const;  // percent

    static BattleResult FromPrefs(const JsonPrefs& answer);
};
}
