#pragma once

#include <functional>
#include <string>

#include "engine/objects/Coroutine.h"
#include "game/social/networks/SocialPlatform.h"

// The web page that hosts the game. A phone has none, so there is little to do.
namespace WebTools {
inline SocialPlatform GetPlatform() {
    return SocialPlatform::Undefined;
}
std::string GetUrlVars();  // what follows the "?" in the page's address
Routine Jsonp(std::string url, std::string data, std::function<void(const std::string&)> onload, std::string callback_name = "callback");
void HideGameView();
void ShowGameView();
void OpenURL(const std::string& url);
void ReloadPage();
void LogToConsole(const std::string& param);  // in a debug build
}
