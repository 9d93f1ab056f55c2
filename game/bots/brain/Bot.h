#pragma once

#include <memory>

#include "game/bots/brain/BotAI.h"

// What every bot has, whatever vehicle it drives.
class Bot {
public:
    Ref<::BotAI> BotAI() const { return botAI.get(); }  // null until the vehicle is set up

protected:
    ~Bot() = default;

    std::unique_ptr<::BotAI> botAI;
};
