#include "game/social/networks/WebTools.h"

#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/platform/HostPage.h"

std::string WebTools::GetUrlVars() {
    const std::string address = HostPage::Current().Address();
    const size_t query = address.find('?');
    // Without a "#", this length goes beyond the end, which substr allows.
    return query == address.npos ? "" : address.substr(query + 1, address.find('#', query) - query - 1);
}

Routine WebTools::Jsonp(std::string, std::string, std::function<void(const std::string&)>, std::string) {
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

void WebTools::LogToConsole(const std::string& param) {
    if (Device::DebugBuild()) Log::Info(param);
}
