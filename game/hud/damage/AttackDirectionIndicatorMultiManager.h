#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/battle/course/BattleEvents.h"

class AttackDirectionIndicatorMulti;

// Shows each hit on the player's vehicle with the first arrow that is free or already points at the attacker, if there is one.
class AttackDirectionIndicatorMultiManager : public Component {
public:
    std::vector<Ref<AttackDirectionIndicatorMulti>> indicators;  // tried in this order

    void WhenWoken() override;

private:
    void DetermineAtackDirectrion(const AppliedDamage& hit);
};
