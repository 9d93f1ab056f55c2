#include "game/hangar/parameters/DeltaBarsModule.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hangar/parameters/DeltaProgressBar.h"
#include "game/link/catalogue/BodykitData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(DeltaBarsModule, Component, armorBar, attackBar, rocketAttackBar, speedBar, rofBar, ircmRofBar)

static void KeepLargest(VehicleInfo::Parameters& largest, const VehicleInfo::Parameters& others) {
    for (const auto& [parameter, value] : others) largest[parameter] = std::max(largest[parameter], value);
}

static VehicleInfo::Parameters BestBodykitGains(const ShopPage& shop) {
    VehicleInfo::Parameters gains;
    for (const auto& cell : shop.itemsList)
        if (const auto bodykit = cell->GetData<BodykitData>()) KeepLargest(gains, bodykit->parameters);
    return gains;
}

void DeltaBarsModule::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe({EventId::VehicleSelected, EventId::PatternSelected, EventId::DecalSelected, EventId::ModuleSelected,
                           EventId::VehiclesUpgradesReceived, EventId::VehicleInstalled, EventId::ModuleReceived, EventId::PatternExpired,
                           EventId::DecalExpired},
                          this, &DeltaBarsModule::UpdateBars);

    using enum VehicleInfo::VehicleParameter;
    bars = {{Armor, armorBar}, {Damage, attackBar}, {RocketDamage, rocketAttackBar},
            {Speed, speedBar}, {RoF, rofBar},       {IRCMRoF, ircmRofBar}};
    std::erase_if(bars, [](const auto& entry) { return !entry.second; });
}

void DeltaBarsModule::UpdateBars() {
    const auto shop = ShopPage::OnScreen();
    const auto selected = shop ? shop->SelectedItemData() : Shared<EntityData>();
    const auto installed = ProfileInfo::InstalledVehicleInfo();
    if (!HangarController::IsReady() || !selected || !installed) return;

    RecalcMaxStats(BestBodykitGains(*shop));
    const UserVehicle own(installed->id, ProfileInfo::InstalledVehicleUpgrades());
    const int group = installed->vehicleGroup;

    if (const auto vehicle = selected.As<VehicleInfo>()) {
        Compare(installed->baseParams, group, vehicle->baseParams, vehicle->vehicleGroup);  // both without modules
    } else if (selected.As<BodykitData>()) {
        const ShopItemType kind = selected->Type();
        const int worn = kind == ShopItemType::Pattern ? own.Upgrades->CamouflageId() : own.Upgrades->DecalId();
        Compare(own.GetParametersWithBodykit(worn, kind), group, own.GetParametersWithBodykit(selected->id, kind), group);
    } else {
        const ModuleType type = ModuleShop::ModuleInViewType();
        // GetParameters leaves out the bodykits, so the present values must do the same.
        const Parameters now = own.GetRealParameters(/*ignoreCamo=*/true, /*ignoreDecal=*/true);
        const bool isAtMaximum = own.Upgrades->IsModuleUpgradedMaximally(type);
        Compare(now, group, isAtMaximum ? now : own.GetParameters(type, own.GetModuleLevel(type) + 1), group);
    }
}

// A full bar stands for the best vehicle of a group with all its modules. In a shop for bodykits, the best one there is added to that.
// Bodykits add a fraction of the value that the vehicle has without modules.
void DeltaBarsModule::RecalcMaxStats(const Parameters& bestBodykitGains) {
    maxParams.clear();
    for (const auto& [group, vehicles] : VehicleShop::vehiclesByGroups) {
        Parameters base;
        Parameters& best = maxParams[group];
        for (const auto& vehicle : vehicles) {
            const UserVehicle upgraded(vehicle->id, Shared<VehicleUpgrades>::Make(VehicleUpgrades::GetFullModuleUpgrades(vehicle->id)));
            KeepLargest(base, vehicle->baseParams);
            KeepLargest(best, upgraded.parameters);
        }
        for (const auto& [parameter, gain] : bestBodykitGains) best[parameter] += gain * base[parameter];
    }
}

void DeltaBarsModule::Compare(Parameters primary, int primaryGroup, Parameters secondary, int secondaryGroup) {
    for (const auto& [parameter, bar] : bars)
        FillParameterDelta(bar, maxParams[primaryGroup][parameter], maxParams[secondaryGroup][parameter], primary[parameter],
                           secondary[parameter]);
}

void DeltaBarsModule::FillParameterDelta(const Ref<DeltaProgressBar>& bar, float primaryMax, float secondaryMax, float primary,
                                         float secondary) {
    if (!bar) return;
    bar->PrimaryValue = primary;
    bar->SecondaryValue = secondary;
    bar->PrimaryMax(primaryMax);
    bar->SecondaryMax(secondaryMax);
}
