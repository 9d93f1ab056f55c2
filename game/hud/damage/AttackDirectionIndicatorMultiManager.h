#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/battle/course/BattleEvents.h"

class AttackDirectionIndicatorMulti;

// Shows each hit on the own vehicle by an arrow: the first that is free or follows the same attacker already. Without one it isn't shown.
class AttackDirectionIndicatorMultiManager : public Component {
public:
    std::vector<Ref<AttackDirectionIndicatorMulti>> indicators;  // earlier ones are taken first

    void WhenWoken() override;

private:
    void DetermineAtackDirectrion(const AppliedDamage& hit);
};
