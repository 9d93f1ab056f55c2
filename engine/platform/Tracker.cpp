#include "engine/platform/Tracker.h"

#include <array>

static std::array<std::unique_ptr<Tracker>, 3> trackers;  // by kind

Tracker& Tracker::Of(Kind kind) {
    auto& tracker = trackers.at(size_t(kind));
    if (!tracker) tracker = std::make_unique<Tracker>();
    return *tracker;
}

void Tracker::Install(Kind kind, std::unique_ptr<Tracker> tracker) {
    trackers.at(size_t(kind)) = std::move(tracker);
}
