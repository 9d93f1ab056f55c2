#pragma once

#include "game/tutorial/hangar/Tutorial.h"

// Points at the way out of a shop once the player has bought what the tutorial proposed. TutorialsController sets shop and tutorial.
class GoBackTutorial : public Tutorial {
public:
    bool IsActive() const override;
    void WhenWoken() override;

private:
    Task<> InstantiateTutorialParts() override;
};
