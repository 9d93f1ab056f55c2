#pragma once

#include <string>

#include "engine/objects/Coroutine.h"

namespace GameData {
void CriticalError(const std::string& text);  // shows the player the cause; the game can't go on
}

// Asks the player whether to try again. If not, the caller ends the game.
Task<bool> AskToRetry(std::string question);

// Ends the game with a message, because the installed content can't be used.
void TellThatContentIsDamaged();

// For a step without which the player would wait for ever: if it throws, the game ends with the message of TellThatContentIsDamaged.
Task<> EndInMessage(Task<> step);
