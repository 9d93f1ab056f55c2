#pragma once

#include "game/services/analytics/GAEvent.h"

// Marks a service that tells analytics what becomes of its advertisements.
struct IAdsService {
    virtual ~IAdsService() = default;
};

namespace AdsServiceExtensions {
// `service` isn't reported: the parameter only sees to it that nobody but an IAdsService calls this.
void ReportGAEvent(const IAdsService& service, GAEvent::Subject network, GAEvent::Action result, GAEvent::Label zone);
}
