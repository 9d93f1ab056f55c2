#pragma once

#include <map>

#include "game/foundation/events/EventId.h"
#include "game/foundation/time/Allowance.h"
#include "game/peers/Credit.h"
#include "game/peers/Lives.h"
#include "game/peers/Place.h"
#include "game/peers/Shots.h"
#include "game/peers/Strength.h"

// What this device knows about another player and their vehicle, or about a bot that another device runs: what it can be doing, so that
// nothing beyond that is believed. README.md explains how.
struct Peer {
    // ---- Limits how often the player may do this
    std::map<EventId, Allowance> events;  // send an event, by kind
    Allowance vehicles;                   // create a vehicle
    Allowance lives;                      // return after being destroyed
    Allowance spawnPoints;                // jump to a spawn point while alive
    Allowance pots;                       // win the pot of the gold rush

    // ---- What is known about the vehicle
    Peers::Place place;
    Peers::Strength strength;
    Peers::Shots shots;
    Peers::Lives life;
    Peers::Credit credit;

    static Peer& Of(int player);
    static Peer& Of(VehicleController& vehicle);
    static void Forget();  // everything, because in another room the numbers belong to other players

    // ---- The life of a vehicle
    static void Made(VehicleController& vehicle);
    static void Watch(VehicleController& vehicle);  // each frame while it is in play
    static void ReturnsToLife(VehicleController& vehicle);

    // ---- Players who joined the room after this one
    static void Entered(int player);
    static void Left(int player);
    static double SecondsSinceEntry(int player);  // infinite for players who were there before this one
    static double SecondsHere();                  // since the local player joined
    // The number under which a player's doubtful messages are counted: hits without a line of fire, and reports of damage done by others. A
    // player who leaves and rejoins has a new number, so each player who joins takes over the counts of one who has left.
    static int CountedAs(int player);

    // ---- What honest players need at most
    static Allowance::Pace WithDelays(Allowance::Pace pace);  // messages that a connection held up arrive at once
    static constexpr double tolerance = 4 / 3.0;              // two devices never know quite the same values
    // The longest flight in seconds of a gun's shot, of a missile, and of what an item fires.
    static constexpr double gunsFlight = 3, missilesFlight = 15, itemsFlight = 30;
    static constexpr int room = 0;  // the room's own number: bots belong to it, and the events that it has kept come from it
    // Players can pay to return without a wait, which is free for some, and may be destroyed again at once.
    static constexpr Allowance::Pace paceOfLives{.atOnce = 4, .perSecond = 0.4};

private:
    double enteredAt = -INFINITY;
    int successorOf = 0;  // the player whose counts this one took over; 0: none
};
