#pragma once

#include <string>

// Says in a message that a service which the player has asked for didn't come through.
void TellPlayer(const std::string& textKey);
