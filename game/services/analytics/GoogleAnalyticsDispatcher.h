#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/analytics/GAEvent.h"

// Turns game events into analytics events, so that their senders needn't know about analytics.
class GoogleAnalyticsDispatcher : public Component {
public:
    // An event that only counts once a later one completes it, such as buying VIP after tapping an item for VIPs.
    struct EventChain {
        GAEvent::Category key;
        std::vector<std::string> args;  // for the handler of the completed chain, such as the item's id
    };

    static void StartEventChain(GAEvent::Category key, std::vector<std::string> args);  // one that is already open stays as it is
    static void BreakEventChain(GAEvent::Category key);
    static void TryFinalizeEventChain(GAEvent::Category key);
    static Event<const EventChain&> EventChainCompleted;

    void WhenWoken() override;

private:
    void OnEventChainCompleted(const EventChain& chain);
    void OnPageChange(const std::string& previousPage, const std::string& newPage);

    static std::map<GAEvent::Category, EventChain> events;  // the open chains
};
