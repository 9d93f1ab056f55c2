#pragma once

#include <string>

#include "engine/objects/Component.h"

// The link to the service that counts what players do. None is linked in yet, so what it would be sent stands in the log.
// The game speaks to it through GoogleAnalyticsWrapper.
class GoogleAnalytics : public Component {
public:
    static inline Ref<GoogleAnalytics> Instance;

    void Send(const std::string& hit);

    void WhenWoken() override;
};
