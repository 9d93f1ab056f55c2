#pragma once

#include "game/foundation/tools/OrderedMap.h"

// The consumables that the player takes into battle, from the slots in BattleController.
namespace BattleInventory {
int BattleAmount(int contentId);  // how many the player owns and may take along

// Id to amount.
OrderedMap<int, int> GetBattleInventoryDic();
OrderedMap<int, int> GetSuperWeaponsInventoryDic();
int GetFirstWeaponId();  // 0: no super weapon
}
