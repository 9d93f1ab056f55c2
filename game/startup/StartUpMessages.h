#pragma once

#include <string>

#include "engine/objects/Coroutine.h"

// Asks the player whether to try again. After a no the caller ends the game.
Task<bool> AskToRetry(std::string question);

// Ends the game with a message, for what the installation brought along can't be used.
void TellThatContentIsDamaged();

// A step without which the player would wait for ever: what it throws ends in that message.
Task<> EndInMessage(Task<> step);
