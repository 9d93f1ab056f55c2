#pragma once

#include "game/tutorial/battle/BattleTutorialFlights.h"

// The lessons of spaceships.
class BattleTutorialSpaceships : public BattleTutorialFlights {
    void SetUpArrow() override { HangArrowBelowFlightCamera(); }
};
