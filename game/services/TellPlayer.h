#pragma once

#include <string>

// Shows the player in a message box what has come of something that he asked an outside service for.
void TellPlayer(const std::string& textKey);
