/*
 * Gives the web page functions bodies without effect, except that LogToConsole writes to the log
 * in a debug build.
 */
#include "game/foundation/tools/WebTools.h"

#include "engine/device/Log.h"

// Stand-in: no page hosts the game yet.
std::string WebTools::GetUrlVars() {
    return {};
}

// Ends after a frame without calling `onload`. The co_await makes this body a coroutine.
Routine WebTools::Jsonp(std::string, std::string, std::function<void(const std::string&)>, std::string) {
    co_await NextFrame;
}

void WebTools::HideGameView() {}
void WebTools::ShowGameView() {}
void WebTools::OpenURL(const std::string&) {}
void WebTools::ReloadPage() {}

void WebTools::LogToConsole(const std::string& param) {
#ifndef NDEBUG
    Log::Info(param);
#endif
}
