#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/foundation/events/EventInfo.h"

class AttackDirectionIndicatorMulti;

// Gives each hit on the own vehicle an arrow, as long as there is one.
class AttackDirectionIndicatorMultiManager : public Component {
public:
    std::vector<Ref<AttackDirectionIndicatorMulti>> indicators;  // earlier ones are taken first

    void WhenWoken() override;

private:
    void DetermineAtackDirectrion(EventId id, EventInfo* info);
};
