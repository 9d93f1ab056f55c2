#pragma once

#include <functional>
#include <string>

#include "engine/objects/Coroutine.h"
#include "game/social/networks/SocialPlatform.h"

// The web page that hosts the game. Where there is none, as on a phone, these do nothing.
namespace WebTools {
std::string GetUrlVars();                     // what follows the "?" in the page's address
void LogToConsole(const std::string& param);  // into the game's own log, page or none, in a debug build

// Spare: nothing calls these.
inline SocialPlatform GetPlatform() {
    return SocialPlatform::Undefined;
}
// Only a browser can load a script: this ends after a frame, without an answer.
Routine Jsonp(std::string url, std::string data, std::function<void(const std::string&)> onload, std::string callback_name = "callback");
void HideGameView();
void ShowGameView();
void OpenURL(const std::string& url);
void ReloadPage();
}
