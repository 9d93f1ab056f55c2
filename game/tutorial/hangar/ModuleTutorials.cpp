#include "game/tutorial/hangar/ModuleTutorials.h"

#include <algorithm>

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/hangar/armory/HangarModuleWindow.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/VehicleUpgrades.h"

bool GoToModuleShopTutorial::HasUpgradedModule() {
    for (const auto& [id, upgrades] : ProfileInfo::vehicleUpgrades)
        for (const auto& [type, level] : upgrades->ModuleLevels())
            if (level > 0) return true;
    return false;
}

void GoToModuleShopTutorial::WhenWoken() {
    Tutorial::WhenWoken();
    // This step depends only on the profile, which has changed before these events are sent. So it needn't be refreshed late.
    RefreshOn({EventId::ModuleBought, EventId::ModuleReceived}, Dispatcher::NORMAL_PRIORITY);
}

void GoToModuleShopTutorial::Init() {
    Tutorial::Init();
    // A module may have arrived since TutorialsController checked this.
    if (!HasUpgradedModule() || std::exchange(ProfileInfo::accomplishedTutorials[Tutorials::vehicleUpgrade], true)) return;
    Dispatcher::Send(EventId::TutorialCompleted, EventInfo_I(Tutorials::vehicleUpgrade));
}

Task<> GoToModuleShopTutorial::InstantiateTutorialParts() {
    const auto character = co_await InstantiateCharacterAbove(Buttons().VehicleShopBtn());  // beside the arrow's button
    if (!Alive()) co_return;
    if (!character) co_return DT::LogError("GoToModuleShopTutorial. character is null!");
    InstantiateArrowAbove(Buttons().ModuleShopBtn());
    InstantiateMessage(character, "tutorialMessage_2");
}

void BuyModuleUpgradeTutorial::WhenWoken() {
    GoToModuleShopTutorial::WhenWoken();
    Instance = this;
    Dispatcher::Subscribe(EventId::ModuleReceived, this, &BuyModuleUpgradeTutorial::OnModuleReceived);
}

Task<> BuyModuleUpgradeTutorial::InstantiateTutorialParts() {
    co_await InstantiateBuyArrow(HangarModuleWindow::Instance->BtnBuy(), BuyBtnArmoryArrowYOffset());
}
