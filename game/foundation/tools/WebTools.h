#pragma once

#include <string>

#include "game/social/networks/SocialPlatform.h"

// The web page that hosts the game. A phone has none, so there is little to do.
namespace WebTools {
inline SocialPlatform GetPlatform() {
    return SocialPlatform::Undefined;
}
void LogToConsole(const std::string& param);  // in a debug build
}
