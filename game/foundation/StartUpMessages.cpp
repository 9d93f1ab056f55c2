#include "game/foundation/StartUpMessages.h"

#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "game/foundation/GameData.h"

// Stand-ins until the game has message boxes: the log tells what the player would read, and the answer is always "yes".

Task<bool> AskToRetry(std::string question) {
    Log::Warning(question);
    co_await RealSeconds(1);
    co_return true;
}

void GameData::CriticalError(const std::string& text) {
    Log::Error("The game can't go on: " + text);

    // The next start asks for the region again: perhaps another one can be reached.
    Preferences::Delete("CurrentServer");
    Preferences::Flush();
}
