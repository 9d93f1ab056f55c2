#pragma once

#include "game/training/BattleTutorial.h"

// The lessons of planes and spaceships. These never stand still, so the move lesson counts turns, and the throttle lesson distance.
class BattleTutorialFlights : public BattleTutorial {
public:
    static constexpr float MIN_THROTTLE_LEVEL = 0.1f;  // distance flown with less throttle doesn't count

    float goalAngleMoveLesson = 0;  // degrees, in any direction

    std::string KeyMove() const override { return "tutorialMessage_14"; }
    virtual std::string KeyThrottle() const { return "tutorialMessage_15"; }

    Routine Lessons() override;
    Routine MoveLesson() override;
    Routine CheckIfMoveLessonIsDone() override;
    Routine ThrottleLesson();
    Routine CheckIfThrottleLessonIsDone();

    static void SwitchThrottle(bool on);

protected:
    void SetActiveControls(bool on) override;
};
