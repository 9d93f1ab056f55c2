#include "game/battle/bonuses/GoldRush.h"

// There is no gold rush yet: nobody stakes, and nobody leads.
void GoldRush::ActivateForBattle() {}
void GoldRush::Disactivate() {}
void GoldRush::PlayerStake(int) {}
int GoldRush::TotalStake() {
    return 0;
}
void GoldRush::TotalStake(int) {}
int GoldRush::Leader() {
    return 0;
}
void GoldRush::Leader(int) {}
bool GoldRush::AwardPermission() {
    return false;
}
void GoldRush::AwardPermission(bool) {}
