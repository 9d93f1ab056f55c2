#pragma once

#include "game/tutorial/hangar/FollowUpTutorial.h"
#include "game/tutorial/hangar/SelectionTutorial.h"

// The tutorial for the first camouflage: to the shop, to the button there, and on into battle.

class GoToPatternShopTutorial : public Tutorial {
public:
    GoToPatternShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::buyCamouflage); }

    // Only the spare SelectPatternTutorial reads these two.
    static inline int NeededPatternCellId = 0;  // the one that is proposed
    static inline bool CanBuySelectedCamouflage = false;

    static bool HasCamouflage();
    static bool HasEnoughMoneyToBuyCamouflage();  // also chooses what to propose
    bool IsActive() const override;

protected:
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Present(/*hidden=*/{Element::ScoresController}, VoiceEventKey::BuyCamouflageLesson); }
};

// Spare: TutorialsController doesn't build this step.
class SelectPatternTutorial : public SelectionTutorial<GoToPatternShopTutorial> {
public:
    SelectPatternTutorial() { SetParams(TutorialPages::PatternShop, Tutorials::buyCamouflage); }

    static inline Ref<SelectPatternTutorial> Instance;

    bool IsNeededPatternSelected() const { return selectedPatternCellId == NeededPatternCellId; }
    bool IsActive() const override;
    void WhenWoken() override;

private:
    Ref<ShopItemCell> CellToPointAt() override;
    void OnShopItemSelected(int id);
    void OnPatternShopFilled();

    int selectedPatternCellId = 0;
};

class BuyPatternTutorial : public GoToPatternShopTutorial {
public:
    BuyPatternTutorial() { SetParams(TutorialPages::PatternShop, Tutorials::buyCamouflage); }

    static inline Ref<BuyPatternTutorial> Instance;
    bool JustReceivedCamouflage = false;  // in this visit to the hangar; GoBackTutorial reads it

    bool IsActive() const override;  // also sets CanBuySelectedCamouflage for the spare step
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Tutorial::RefreshingRoutine(); }  // without the first step's voice line
    void OnCamouflageBought() { JustReceivedCamouflage = true; }
};

class GoToBattleAfterBuyingCamoTutorial : public FollowUpTutorial<GoToBattleAfterBuyingCamoTutorial, GoToPatternShopTutorial> {
public:
    bool JustBoughtCamouflage = false;  // in this visit to the hangar; only the spare DidThisBefore reads it

    void WhenWoken() override;

private:
    bool OwnsIt() const override { return HasCamouflage(); }
    bool GotItInThisVisit() const override { return JustBoughtCamouflage; }
    void OnCamouflageBought() { JustBoughtCamouflage = true; }
};
