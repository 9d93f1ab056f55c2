#pragma once

#include "game/link/analytics/GAEvent.h"

// Marks a service that reports to analytics what happens to its advertisements.
struct IAdsService {
    virtual ~IAdsService() = default;
};

namespace AdsServiceExtensions {
// `service` isn't reported. The parameter only ensures that the caller is an IAdsService.
void ReportGAEvent(const IAdsService& service, GAEvent::Subject network, GAEvent::Action result, GAEvent::Label zone);
}
