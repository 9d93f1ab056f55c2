/*
 * Hands requests to the web page by calling its functions by name; OpenURL also passes an
 * argument.
 */
#include "game/spare/SpareWebTools.h"

#include "engine/platform/HostPage.h"

Routine WebTools::Jsonp(std::string, std::string, std::function<void(const std::string&)>, std::string) {
    // This co_await makes the function a coroutine, so it needs no return statement.
    co_await NextFrame;
}

void WebTools::HideGameView() {
    HostPage::Current().Call("HideGameView");
}

void WebTools::ShowGameView() {
    HostPage::Current().Call("ShowGameView");
}

void WebTools::OpenURL(const std::string& url) {
    HostPage::Current().Call("OpenURL", {url});
}

void WebTools::ReloadPage() {
    HostPage::Current().Call("ReloadPage");
}
