#pragma once

#include "game/training/BattleTutorialFlights_PC.h"

class BattleTutorialAircrafts;

// The keyboard lessons of warplanes.
class BattleTutorialAircrafts_PC : public BattleTutorialFlights_PC {
public:
    void BeforeFirstFrame() override;

private:
    // With the arrow keys only.
    Routine MoveLesson() override { return TeachMoving(KeyMove(), VoiceEventKey::FlightMoveLessonButtons, /*otherKeys=*/""); }
    Routine ThrottleLesson() override;
    Routine FireLesson() override;

    Ref<BattleTutorialAircrafts> battleTutorialAircrafts;
};
