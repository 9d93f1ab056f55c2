#pragma once

#include "game/bots/flying/HelicopterBotAI.h"

// The idle brain of a bot's helicopter, on all devices but the master's. It knows the bot's behaviour, and is never started.
class DummyHelicopterBotAI : public HelicopterBotAI {
public:
    using HelicopterBotAI::HelicopterBotAI;
};
