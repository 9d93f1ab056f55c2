#include "game/vehicles/consumables/BattleConsumable.h"

#include "game/battle/course/BattleController.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"

BattleConsumable::BattleConsumable(Ref<VehicleController> owner, Shared<ConsumableInfo> info) : consumableInfo(info), owner(owner) {}

int BattleConsumable::Amount() const {
    const auto found = BattleController::battleInventory.find(consumableInfo->id);
    return found == BattleController::battleInventory.end() ? 0 : found->second;
}
