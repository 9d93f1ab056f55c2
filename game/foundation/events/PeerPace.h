#pragma once

#include "game/foundation/time/Allowance.h"

// How much each player's device has said lately. Whatever comes from others and costs something here asks first:
//     if (!PeerPace::Allows(sender, PeerPace::Call, respawn, {.atOnce = 3, .perSecond = 0.5})) return;
// Each vehicle has its own count, so the master has one for each bot that he speaks for.
struct PeerPace {
    enum Matter { Event, Call, Vehicle, Item, Effect, Boost, Hit, LateHit, SeenHit, Launch, GoldRush };

    // Who comes back without a wait, as beginners and VIP players do, may fall again at once.
    static constexpr Allowance::Pace lives{.atOnce = 4, .perSecond = 0.4};

    static bool Allows(int player, Matter matter, int which, Allowance::Pace pace, double amount = 1);
    static void Refill(int player, std::initializer_list<Matter> matters, double extra);  // of whichever
    // For how long his line was silent lately, in seconds: so much of what he has done in that time may come at once. Whatever comes
    // from him ten times a second tells that it isn't.
    static void Heard(int player);
    static double Silence(int player);

    static void Forget();  // in another room the numbers belong to others
};
