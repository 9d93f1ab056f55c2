#pragma once

#include "game/bots/flying/HelicopterBotAI.h"

// The brain of a helicopter that another player's device runs: it knows the bot's character and is never started.
class DummyHelicopterBotAI : public HelicopterBotAI {
public:
    using HelicopterBotAI::HelicopterBotAI;
};
