#pragma once

#include <map>

#include "engine/net/NetValue.h"
#include "engine/objects/Shared.h"
#include "rules/GameRules.h"

struct PlayerStat;

// Half of the gold that players pay to prolong a battle goes into a pot. Its leader drops it when he is destroyed; whoever picks
// it up leads, and keeps it if he lasts until his battle's end. Each device mirrors three room properties here.
// While it isn't active every read gives 0, and writes are ignored.
namespace GoldRush {
inline constexpr int MAX_AWARD = GameRules::fullPot;

void ActivateForBattle();
void Disactivate();
void Watch();  // once a second, by the master: the pot always has somebody who can win it
bool MayWrite(int sender, std::string_view key, const NetValue& value);  // without being the master
void RoomPropertiesChanged(const NetValue::Table& changed);

void PlayerStake(int stake);  // the local player has paid: so much goes into the pot
int TotalStake();             // gold
void TotalStake(int value);
int Leader();  // 0: nobody
void Leader(int playerId);
bool AwardPermission();  // the leader has picked the pot up, and wasn't just named
void AwardPermission(bool value);

int FindLeader(const std::map<int, Shared<PlayerStat>>& statistics);  // the best of the others: a master never names himself; 0: nobody
}
