#pragma once

#include <string>

// Shows a message box with the result of something that the player asked an outside service for.
void TellPlayer(const std::string& textKey);
