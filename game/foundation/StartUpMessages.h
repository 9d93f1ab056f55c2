#pragma once

#include <string>

#include "engine/objects/Coroutine.h"

// Asks the player whether to try again; false: the game ends.
Task<bool> AskToRetry(std::string question);
