#pragma once

#include "game/foundation/tools/Json.h"

// A camouflage that the player rents for one vehicle.
struct PurchasedPattern {
    PurchasedPattern() = default;
    PurchasedPattern(int id, double lifetime);  // rented from now on

    int id = 0;
    double lifetime = 0;   // hours
    double deathTime = 0;  // a stamp: seconds from 1971

    float RemainingTimeInSecondsFloat() const;
    bool IsDead() const { return RemainingTimeInSecondsFloat() <= 0; }
    long long CorrectedDeathTimeLong() const;  // Unix seconds, for BravikTimer

    Json ToDictionary() const;
    template <class Purchased = PurchasedPattern>
    static Purchased FromDictionary(const Json& dict) {
        Purchased purchased;
        purchased.Read(dict);
        return purchased;
    }

    // Spare: nothing calls these.
    double Lifetime() const { return lifetime; }
    double Deathtime() const { return deathTime; }

private:
    void Read(const Json& dict);
};

struct PurchasedDecal : PurchasedPattern {
    using PurchasedPattern::PurchasedPattern;
};
