#pragma once

// The pot that fills when players pay to prolong a battle.
namespace GoldRush {
void ActivateForBattle();
void Disactivate();

void PlayerStake(int stake);
int TotalStake();  // gold
void TotalStake(int value);
int Leader();  // the player who may win it; 0: nobody
void Leader(int playerId);
bool AwardPermission();
void AwardPermission(bool value);
}
