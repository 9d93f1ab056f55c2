#pragma once

#include "game/tutorial/hangar/Tutorial.h"

// Sends players into their first real battle.
class GoToBattleTutorial : public Tutorial {
public:
    GoToBattleTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::goToBattle); }
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
    Routine RefreshingRoutine() override {
        return Present({Element::ScoresController, Element::RightPanel}, VoiceEventKey::GoToBattleLesson);
    }
};
