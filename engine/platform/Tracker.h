#pragma once

#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Handler.h"

// A service that counts what players do. It accepts events at once, sends them later, and doesn't report lost ones. If none is installed,
// events are dropped.
class Tracker {
public:
    // Hits: events, screens, items and timings in fixed formats. Events: any name with any values. Attribution: what brought the
    // player to the game.
    INNER_ENUM(Kind, Hits, Events, Attribution)

    using Value = std::variant<std::string, long long, double>;
    using Values = std::vector<std::pair<std::string, Value>>;
    struct Options {
        std::string key, appId;
        bool debug = false;
    };

    static Tracker& Of(Kind kind);
    static void Install(Kind kind, std::unique_ptr<Tracker> tracker);
    virtual ~Tracker() = default;

    virtual void Start(const Options& options) {}
    virtual void Send(std::string name, Values values = {}) {}

    Event<std::string> conversionDataReceived;  // after Start, what the attribution service knows about this installation
};
