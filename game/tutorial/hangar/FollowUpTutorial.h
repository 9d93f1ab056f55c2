#pragma once

#include "game/hangar/pages/MainMenuButtons.h"
#include "game/tutorial/hangar/Tutorial.h"

// Leads from a purchase to the next battle. It belongs to a tutorial that is already done, and derives from that tutorial's first step.
template <class Step, class FirstStep>
class FollowUpTutorial : public FirstStep {
public:
    static inline Ref<Step> Instance;

    bool IsActive() const override { return this->IsRecentlyFinished() && this->IsOnPage() && OwnsIt(); }

    void WhenWoken() override {
        FirstStep::WhenWoken();
        Instance = static_cast<Step*>(this);
    }

    // Spare: nothing calls these.
    bool DidThisBefore() const override { return !GotItInThisVisit() && IsActive(); }

protected:
    virtual bool OwnsIt() const = 0;  // what the tutorial proposed to buy
    virtual bool GotItInThisVisit() const = 0;

    Task<> InstantiateTutorialParts() override { co_await this->InstantiateArrowAbove(this->Buttons().GoToBattleBtn()); }
    Routine RefreshingRoutine() override { return this->Present(/*hidden=*/{Tutorial::Element::RightPanel}); }
};
