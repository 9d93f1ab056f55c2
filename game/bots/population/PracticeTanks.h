#pragma once

#include <map>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class TankBotControllerDV;

// Opponents for a player who is alone: ordinary tanks whose controls a small script sets. They drive at the nearest enemy, go
// round him, and fire when they have aimed for a while.
class PracticeTanks : public Component {
public:
    int count = 3;

    void AddTank();  // the master's

    void WhenWoken() override;
    void EachFrame() override;

private:
    struct Driver {
        float stuck = 0, backing = 0, aimed = 0, destroyed = 0;  // seconds
        float side = 1;                                          // on which it goes round its enemy
    };
    void OnMainTankAppeared();
    static void Drive(const Ref<TankBotControllerDV>& tank, Driver& driver);
    static void Aim(const Ref<TankBotControllerDV>& tank, Driver& driver, Vec3 at);

    std::map<int, Driver> drivers;  // by player id
};
