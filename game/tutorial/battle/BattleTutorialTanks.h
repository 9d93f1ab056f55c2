#pragma once

#include "game/tutorial/battle/BattleTutorial.h"

class SwipeLessonAnimation;

// The lessons of tanks: those of all kinds, and how to turn the turret.
class BattleTutorialTanks : public BattleTutorial {
public:
    float goalAngleTurretLesson = 35;  // degrees
    Ref<SwipeLessonAnimation> swipeLessonAnimation;

    Routine Lessons() override;
    virtual Routine RotateTurretLesson();
    virtual Routine CheckIfTurretLessonIsDone();

private:
    Routine SetTurretStraight();
};
