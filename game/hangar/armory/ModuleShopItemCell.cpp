#include "game/hangar/armory/ModuleShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

SCENE_CLASS(ModuleShopItemCell, ShopItemCell, moduleType, sprUpgradeArrow, lblLevel, changeUpgradeSpriteColorInsteadOfChangingSprite,
            moduleIndicatorColor, awaitedModuleIndicatorColor)

void ModuleShopItemCell::WhenWoken() {
    Dispatcher::Subscribe({EventId::VehiclesUpgradesReceived, EventId::VehicleInstalled, EventId::ModuleReceived}, this,
                          &ModuleShopItemCell::UpdateElements);
}

void ModuleShopItemCell::WhenPaused(bool paused) {
    if (!paused) UpdateElements();  // an awaited module may have arrived meanwhile
}

Shared<ModuleData> ModuleShopItemCell::ModuleData() const {
    const auto found = GameData::moduleInfos.find(moduleType);
    return found == GameData::moduleInfos.end() ? Shared<::ModuleData>() : found->second;
}

int ModuleShopItemCell::Level() const {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->GetModuleLevel(moduleType) : 0;
}

void ModuleShopItemCell::UpdateElements() {
    if (!Data() || !object.Shown()) return;
    lblLevel->text = std::to_string(Level());

    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    const bool isAwaited = upgrades && upgrades->awaitedModule == moduleType;
    const bool canBeBought = upgrades && !upgrades->IsWaitingForAnyModule() && !upgrades->IsModuleUpgradedMaximally(moduleType);
    sprUpgradeArrow->object.Active(isAwaited || canBeBought);
    if (changeUpgradeSpriteColorInsteadOfChangingSprite)
        sprUpgradeArrow->colour = isAwaited ? awaitedModuleIndicatorColor : moduleIndicatorColor;
    else
        sprUpgradeArrow->picture = isAwaited ? "strelka red" : "strelka";
}
