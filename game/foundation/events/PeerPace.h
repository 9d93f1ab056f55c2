#pragma once

#include "game/foundation/time/Allowance.h"

// How much each player's device has said lately. Whatever comes from others and costs something here asks first:
//     if (!PeerPace::Allows(sender, PeerPace::Call, respawn, {.atOnce = 3, .perSecond = 0.5})) return;
// Each vehicle has its own count, so the master has one for each bot that he speaks for.
struct PeerPace {
    enum Matter { Event, Call, Vehicle, Item, Effect, Hit, Launch, GoldRush };

    static bool Allows(int player, Matter matter, int which, Allowance::Pace pace, double amount = 1);
    static void Forget();  // in another room the numbers belong to others
};
