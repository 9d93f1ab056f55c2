#pragma once

#include "game/tutorial/battle/BattleTutorialFlights_PC.h"

class BattleTutorialAircrafts;

// The lessons of warplanes, by keyboard.
class BattleTutorialAircrafts_PC : public BattleTutorialFlights_PC {
public:
    void BeforeFirstFrame() override;

private:
    // By the arrow keys alone.
    Routine MoveLesson() override { return TeachMoving(KeyMove(), VoiceEventKey::FlightMoveLessonButtons, /*otherKeys=*/""); }
    Routine ThrottleLesson() override;
    Routine FireLesson() override;

    Ref<BattleTutorialAircrafts> battleTutorialAircrafts;
};
