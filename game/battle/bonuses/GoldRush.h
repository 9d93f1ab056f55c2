#pragma once

#include <map>

#include "engine/net/NetValue.h"
#include "engine/objects/Shared.h"
#include "rules/GameRules.h"

struct PlayerStat;

// Half of the gold that players pay to prolong a battle goes into a pot. The master names its first leader, who can't win it, but drops it
// when destroyed. Whoever picks it up becomes the leader, and wins it by holding it until their battle ends. Each device mirrors three room
// properties here.
// While the gold rush isn't active, every read returns 0 and writes are ignored.
namespace GoldRush {
inline constexpr int MAX_AWARD = GameRules::fullPot;

void ActivateForBattle();
void Disactivate();
void Watch();  // called by the master once a second, so that there is always somebody who can win the pot
bool MayWrite(int sender, std::string_view key, const NetValue& value);  // whether a player who isn't the master may
void RoomPropertiesChanged(const NetValue::Table& changed);

void PlayerStake(int stake);  // the local player has paid, and this much of it goes into the pot
int TotalStake();             // gold
void TotalStake(int value);
int Leader();  // 0: nobody
void Leader(int playerId);
// Whether the local player has picked up the pot, and wasn't only named leader by the master. Other devices don't know it.
bool AwardPermission();
void AwardPermission(bool value);

// The best of the other players, or 0: masters never name themselves.
int FindLeader(const std::map<int, Shared<PlayerStat>>& statistics);
}
