#pragma once

#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Handler.h"

// A service that counts what players do. It takes an event at once and sends it in its own time; nobody hears of a loss.
// Without one installed, events go nowhere.
class Tracker {
public:
    // Hits: events, screens, items and timings of fixed shapes. Events: any name with any values. Attribution: what brought the player.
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

    Event<std::string> conversionDataReceived;  // after Start, what the attribution service knows of this installation
};
