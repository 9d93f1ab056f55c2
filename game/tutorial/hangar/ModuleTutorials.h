#pragma once

#include "game/link/profile/TutorialProgress.h"
#include "game/tutorial/hangar/FollowUpTutorial.h"

// The tutorial for the first upgrade: to the armory, to the button there, and on into battle.

class GoToModuleShopTutorial : public Tutorial {
public:
    GoToModuleShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::vehicleUpgrade); }

    static bool HasUpgradedModule();  // on any vehicle
    // Needn't check whether the tutorial is still the current one, because only an upgraded module ends it.
    bool IsActive() const override { return !HasUpgradedModule() && !ProfileInfo::IsModuleOnItsWay() && IsOnPage(); }
    void WhenWoken() override;

protected:
    void Init() override;
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Present(/*hidden=*/{Element::ScoresController}, VoiceEventKey::VehicleUpgradeLesson); }
};

class BuyModuleUpgradeTutorial : public GoToModuleShopTutorial {
public:
    BuyModuleUpgradeTutorial() { SetParams(TutorialPages::Armory, Tutorials::vehicleUpgrade); }

    static inline Ref<BuyModuleUpgradeTutorial> Instance;
    bool JustReceivedModule = false;  // in this visit to the hangar

    static bool HasJustReceivedModule() { return Instance && Instance->JustReceivedModule; }
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Tutorial::RefreshingRoutine(); }  // without the first step's voice line
    void OnModuleReceived() { JustReceivedModule = true; }
};

class GoToBattleAfterModuleUpgradeTutorial : public FollowUpTutorial<GoToBattleAfterModuleUpgradeTutorial, GoToModuleShopTutorial> {
    bool OwnsIt() const override { return HasUpgradedModule(); }
    bool GotItInThisVisit() const override { return BuyModuleUpgradeTutorial::HasJustReceivedModule(); }
};
