#pragma once

#include "game/bots/flying/AircraftBotAI.h"

// The brain of a spaceship, only for the tutorial. It flies like a warplane's, has no missiles, and fires while its nose is on the target.
class SpaceshipBotAI : public AircraftBotAI {
public:
    using AircraftBotAI::AircraftBotAI;

protected:
    Routine Shooting() override;
};

// The brain of a spaceship that another player's device runs: it knows the bot's character and is never started.
class DummySpaceshipBotAI : public SpaceshipBotAI {
public:
    using SpaceshipBotAI::SpaceshipBotAI;
};
