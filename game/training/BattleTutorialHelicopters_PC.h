#pragma once

#include "game/training/BattleTutorialHelicopters.h"
#include "game/training/KeyPictures.h"

// The keyboard lessons of helicopters, which replace those for touch. Other kinds of vehicles have one tutorial for both, with a
// BattleTutorial_PC_Part beside it.
class BattleTutorialHelicopters_PC : public BattleTutorialHelicopters, public KeyPictures {
public:
    std::string KeyMove() const override { return "tutorialMessageKey_6"; }
    std::string KeyUpDown() const override { return "tutorialMessageKey_7"; }
    std::string KeyFire() const override { return "tutorialMessageKey_9"; }
    std::string KeyUseDefense() const override { return "tutorialMessageKey_10"; }

    Routine MoveLesson() override;
    Routine FireLesson() override;
    Routine HideTutorMessage() override;

    void BeforeFirstFrame() override { RememberMargin(); }
    void EachFrame() override;

private:
    Routine UpDownLesson() override;
    Routine UsingDefenceLesson() override;
    Ref<TextMesh> MessageLabel() const override { return lblTutorMessage; }
};
