#pragma once

#include "game/tutorial/hangar/Tutorial.h"

// The tutor stands beside the page that asks for the player's name.
class EnterNameTutorial : public Tutorial {
public:
    EnterNameTutorial() { SetParams(TutorialPages::EnterName, Tutorials::enterName); }

    static bool IsNameSettled();  // entered or declined
    bool IsActive() const override { return Tutorial::IsActive() && !IsNameSettled(); }
    void WhenWoken() override;

private:
    void Init() override;
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override { return Present(/*hidden=*/{Element::ScoresController}, VoiceEventKey::EnterNameLesson); }
    float MessageYOffset() const override;
};
