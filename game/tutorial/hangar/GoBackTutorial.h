#pragma once

#include "game/tutorial/hangar/Tutorial.h"

// Points at the way out of a shop in which the player has just bought what he was shown. TutorialsController sets which shop and
// which tutorial.
class GoBackTutorial : public Tutorial {
public:
    bool IsActive() const override;
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
};
