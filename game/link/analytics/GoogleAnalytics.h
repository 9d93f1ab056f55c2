#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/platform/Tracker.h"

// The client of the service that counts hits. The game uses it through GoogleAnalyticsWrapper.
class GoogleAnalytics : public Component {
public:
    static inline Ref<GoogleAnalytics> Instance;

    void Send(std::string hitType, Tracker::Values fields);

    void WhenWoken() override;
};
