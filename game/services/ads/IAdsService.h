#pragma once

#include "game/services/analytics/GAEvent.h"

// Marks a service that tells analytics what becomes of its advertisements.
struct IAdsService {
    virtual ~IAdsService() = default;
};

namespace AdsServiceExtensions {
// The service itself isn't reported: asking for it keeps all others from calling this.
void ReportGAEvent(const IAdsService& service, GAEvent::Subject network, GAEvent::Action result, GAEvent::Label zone);
}
