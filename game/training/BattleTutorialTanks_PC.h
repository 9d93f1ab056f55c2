#pragma once

#include "game/training/BattleTutorial_PC_Part.h"

class BattleTutorialTanks;

// The keyboard lessons of tanks. Beside the message are pictures of two sets of keys that do the same: `keys`, which are the arrows in the
// move lesson, and `otherKeys`.
class BattleTutorialTanks_PC : public BattleTutorial_PC_Part {
public:
    Routine Lessons() override;

    void BeforeFirstFrame() override;

private:
    static std::string KeyMove() { return "tutorialMessageKey_86"; }
    static std::string KeyTurret() { return "tutorialMessageKey_87"; }
    Routine MoveLesson() override { return TeachMoving(KeyMove(), VoiceEventKey::TankMoveLessonButtons, /*otherKeys=*/"wasdBtns"); }
    Routine RotateTurretLesson();
    Routine FireLesson();

    Ref<BattleTutorialTanks> battleTutorialTanks;
};
