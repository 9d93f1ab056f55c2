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

void WebTools::LogToConsole(const std::string& param) {
    if (Device::DebugBuild()) Log::Info(param);
}
