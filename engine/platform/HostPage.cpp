#include "engine/platform/HostPage.h"

#include "engine/device/Log.h"

void HostPage::Listen(const std::string& message, Handler<std::string> handler) {
    listeners[message] = std::move(handler);
    WhenListening(message);
}

void HostPage::Deliver(const std::string& message, const std::string& text) {
    const auto found = listeners.find(message);
    if (found == listeners.end() || !found->second) return Log::Warning("Nobody hears the page's message " + message);
    const Handler<std::string> handler = found->second;  // a copy, because the handler may replace itself
    try {
        handler(text);
    } catch (...) {
        LogHandlerFailure(handler.OwnerLife());
    }
}
