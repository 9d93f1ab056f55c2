#pragma once

#include <functional>
#include <string>

#include "engine/objects/Coroutine.h"
#include "game/link/networks/SocialPlatform.h"

// Spare: what the web page around the game can do for it. Without one, as on a phone, calls to it do nothing.
namespace WebTools {
inline SocialPlatform GetPlatform() {
    return SocialPlatform::Undefined;
}
// Only a browser can load a script, so this ends after one frame, without an answer.
Routine Jsonp(std::string url, std::string data, std::function<void(const std::string&)> onload, std::string callback_name = "callback");
void HideGameView();
void ShowGameView();
void OpenURL(const std::string& url);
void ReloadPage();
}
