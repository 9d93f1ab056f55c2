#pragma once

#include "engine/objects/Coroutine.h"
#include "engine/platform/Tracker.h"

// Passes events to the collector, under the name of its kind.
class StandInTracker : public Tracker {
public:
    explicit StandInTracker(Kind kind) : kind(kind), host(ToString(kind)) {}

    void Start(const Options& options) override;
    void Send(std::string name, Values values) override;

private:
    Task<> AskForConversionData(Options options);  // what led the player to this installation, such as an advertisement

    const Kind kind;
    const std::string host;
};
