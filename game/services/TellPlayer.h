#pragma once

#include <string>

// Says in a message what has come of a service that the player has asked for.
void TellPlayer(const std::string& textKey);
