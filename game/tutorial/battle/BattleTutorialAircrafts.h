#pragma once

#include "game/tutorial/battle/BattleTutorialFlights.h"

class FlightController;

// The lessons of warplanes. Their gun fires by itself, so the fire lesson is about the missile: the player is put behind a plane
// that flies straight on, and has nothing to do but wait for the lock and launch.
class BattleTutorialAircrafts : public BattleTutorialFlights {
public:
    Routine FireLesson() override;
    Routine MissileExercise(bool byTouch);  // all of the fire lesson but its message
    Routine KillEnemiesLesson() override;

private:
    void SetUpArrow() override { HangArrowBelowFlightCamera(); }  // on the camera's rig it would be small, and cover what he aims at
    static Ref<FlightController> GetFirstBot();
    static Pose GetFireLessonSpawnPoint();
    static Routine PutPlayerAtStart();
    static void PutBotAhead(const Ref<FlightController>& bot);
    static void SwitchSteering(bool on, bool byTouch);
};
