#pragma once

#include "game/tutorial/hangar/FollowUpTutorial.h"
#include "game/tutorial/hangar/SelectionTutorial.h"

// Spare: the tutorial for the second vehicle, which leads to the shop, to an affordable one, to the button, and on into battle.
// TutorialsController builds none of these steps, and leaves that choice to the player.

class GoToVehicleShopTutorial : public Tutorial {
public:
    GoToVehicleShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::buyVehicle); }

    static inline int NeededShopVehicleCellId = 0;  // the one that is proposed
    static inline bool HasEnoughMoneyToBuyVehicle = false;

    static bool HasOtherVehicles();  // besides the first one and the free one
    void CheckMoney();               // chooses what to propose
    bool IsActive() const override { return Tutorial::IsActive() && HasEnoughMoneyToBuyVehicle && !HasOtherVehicles(); }
    void WhenWoken() override;

protected:
    void Init() override;
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Present(/*hidden=*/{}, VoiceEventKey::BuyNewVehicleLesson); }
};

// A step inside the shop. It keeps track of what the player does there.
class InVehicleShopTutorial : public GoToVehicleShopTutorial {
public:
    InVehicleShopTutorial() { SetParams(TutorialPages::VehicleShopWindow, Tutorials::buyVehicle); }

    bool JustBoughtVehicle = false, JustInstalledVehicle = false;  // only JustInstalledVehicle ends the step

    bool IsNeededVehicleSelected() const { return selectedVehicleCellId == NeededShopVehicleCellId; }
    bool IsActive() const override { return Tutorial::IsActive() && HasEnoughMoneyToBuyVehicle && !JustInstalledVehicle; }
    void WhenWoken() override;

private:
    void OnShopItemSelected(int id);
    void OnVehicleBought() { JustBoughtVehicle = true; }
    void OnVehicleInstall() { JustInstalledVehicle = true; }

    int selectedVehicleCellId = 0;
};

class SelectVehicleTutorial : public SelectionTutorial<InVehicleShopTutorial> {
public:
    static inline Ref<SelectVehicleTutorial> Instance;

    bool IsActive() const override { return InVehicleShopTutorial::IsActive() && !IsNeededVehicleSelected(); }
    void WhenWoken() override;

private:
    Ref<ShopItemCell> CellToPointAt() override;
    void OnVehicleShopFilled();
};

class BuyVehicleTutorial : public InVehicleShopTutorial {
public:
    static inline Ref<BuyVehicleTutorial> Instance;

    bool IsActive() const override { return InVehicleShopTutorial::IsActive() && IsNeededVehicleSelected(); }
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Tutorial::RefreshingRoutine(); }  // without the voice line that leads to the shop
};

class GoToBattleAfterBuyingVehicleTutorial : public FollowUpTutorial<GoToBattleAfterBuyingVehicleTutorial, GoToVehicleShopTutorial> {
public:
    bool JustBoughtVehicle = false;

    void WhenWoken() override;

private:
    bool OwnsIt() const override { return HasOtherVehicles(); }
    bool GotItInThisVisit() const override { return JustBoughtVehicle; }
    void OnVehicleBought() { JustBoughtVehicle = true; }
};
