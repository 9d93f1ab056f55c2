#pragma once

#include <map>

#include "game/foundation/events/EventId.h"
#include "game/foundation/time/Allowance.h"
#include "game/peers/Credit.h"
#include "game/peers/Lives.h"
#include "game/peers/Place.h"
#include "game/peers/Shots.h"
#include "game/peers/Strength.h"

// What this device knows of another player and his vehicle, or of a bot that another's device runs: what it can be doing, so that nobody is
// believed more than that. README.md tells how.
struct Peer {
    std::map<EventId, Allowance> events;  // that he sends
    Allowance vehicles;                   // that he makes
    Allowance lives;                      // that he begins after a death
    Allowance spawnPoints;                // to which he leaps alive
    Allowance pots;                       // of the gold rush, that he wins
    Place place;
    Strength strength;
    Shots shots;
    Lives life;
    Credit credit;

    static Peer& Of(int player);
    static Peer& Of(VehicleController& vehicle);
    static void Forget();  // all: in another room the numbers belong to others

    // ---- His vehicle's course
    static void Made(VehicleController& vehicle);
    static void Watch(VehicleController& vehicle);  // each frame while it is in play
    static void ReturnsToLife(VehicleController& vehicle);

    // ---- Who has come into the room while this player was there
    static void Entered(int player);
    static void Left(int player);
    static double SecondsSinceEntry(int player);  // infinite for who was there before this player
    static double SecondsHere();                  // since the local player has come
    // The number under which his doubtful messages are counted: hits without a line of fire, and damage that he says others did to him.
    // Who leaves and comes again has a new player number, so whoever comes goes on with the counts of one who has left.
    static int CountedAs(int player);

    // ---- What honest players need at most
    static Allowance::Pace WithDelays(Allowance::Pace pace);  // what a line has held up comes at once
    static constexpr double tolerance = 4 / 3.0;              // two devices never know quite the same values
    // Seconds that a shot flies at most: of a gun, of a missile, of what an item fires.
    static constexpr double gunsFlight = 3, missilesFlight = 15, itemsFlight = 30;
    static constexpr int room = 0;  // the room's own number: bots belong to it, and what it has kept comes from it
    // Who returns without a wait, as beginners and VIP players do, may fall again at once.
    static constexpr Allowance::Pace paceOfLives{.atOnce = 4, .perSecond = 0.4};

private:
    double enteredAt = -INFINITY;
    int successorOf = 0;  // the player whose counts he goes on with; 0: he has his own
};
