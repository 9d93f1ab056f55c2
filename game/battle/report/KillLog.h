#pragma once

#include <string>

#include "engine/objects/Component.h"

class VehicleController;

// Logs why a kill did or didn't bring silver, for each vehicle that the player has hit since it last appeared. What a kill leaves is drawn
// at random on the master's device (Dora's). The damage is paid as well, whoever destroys the vehicle:
//     Kill of Boris (2): doesn't count as the player's: Carl (3) destroyed it. Damage: Anna (1) 120, Carl (3) 360
//     Kill of Boris (2): left 140 Silver, by a lot that Dora (4) drew
//     Kill of Boris (2): Anna (1) took its 140 Silver
struct KillLog {
    static void Begin(const Component& battle);  // listens until the battle is destroyed
    static void Judge(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker,
                      const std::string& whyNot);                               // empty: it counts
    static void Leave(int victimId, const std::string& what, int bonusId = 0);  // 0: it left nothing
    static void Take(int bonusId, int takerId);
};
