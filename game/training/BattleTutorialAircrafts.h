#pragma once

#include "game/training/BattleTutorialFlights.h"

class FlightController;

// The lessons of warplanes. Their gun fires by itself, so the fire lesson is about the missile. The player is placed behind a plane that
// flies straight on, and only has to wait for the lock and launch.
class BattleTutorialAircrafts : public BattleTutorialFlights {
public:
    Routine FireLesson() override;
    Routine MissileExercise(bool byTouch);  // the fire lesson without its message
    Routine KillEnemiesLesson() override;

private:
    void SetUpArrow() override { AttachArrowToFlightCamera(); }  // on the camera's rig it would be small, and cover the target
    static Ref<FlightController> GetFirstBot();
    static Pose GetFireLessonSpawnPoint();
    static Routine PutPlayerAtStart();
    static void PutBotAhead(const Ref<FlightController>& bot);
    static void SwitchSteering(bool on, bool byTouch);
};
