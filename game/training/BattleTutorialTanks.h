#pragma once

#include "game/training/BattleTutorial.h"

class SwipeLessonAnimation;

// The lessons of tanks: the common ones, and turning the turret.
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
