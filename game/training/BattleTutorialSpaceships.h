#pragma once

#include "game/training/BattleTutorialFlights.h"

// The lessons of spaceships.
class BattleTutorialSpaceships : public BattleTutorialFlights {
    void SetUpArrow() override { AttachArrowToFlightCamera(); }
};
