#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/services/analytics/GAEvent.h"

// Turns events of the game into analytics events, so that their senders need know nothing of analytics.
class GoogleAnalyticsDispatcher : public Component {
public:
    // Something that is counted only when a later event completes it: VIP that is bought after a tap on a thing for VIPs.
    struct EventChain {
        GAEvent::Category key;
        std::vector<std::string> args;
    };

    static void StartEventChain(GAEvent::Category key, std::vector<std::string> args);  // an open one stays as it is
    static void BreakEventChain(GAEvent::Category key);
    static void TryFinalizeEventChain(GAEvent::Category key);
    static Event<const EventChain&> EventChainCompleted;

    void WhenWoken() override;

private:
    void OnEventChainCompleted(const EventChain& chain);
    void OnPageChange(const std::string& previousPage, const std::string& newPage);

    static std::map<GAEvent::Category, EventChain> events;  // the open chains
};
