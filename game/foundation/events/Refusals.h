#pragma once

#include "game/foundation/tools/DT.h"

// Tells the log of what came from another player and was left out. It names each sender once a minute at most, or he could fill it.
//     if (!IsPossible(place)) return Refusals::Log(sender, "Player {0} is nowhere", sender);
struct Refusals {
    template <class... A>
    static void Log(int sender, std::string_view message, const A&... parameters) {
        if (IsDue(sender)) DT::LogWarning(message, parameters...);
    }
    static void Forget();  // all whom it has named

private:
    static bool IsDue(int sender);
};
