#pragma once

#include "engine/objects/Component.h"

// A zone under the map. Vehicles that fall into it come back at a spawn point.
class TankUnderground : public Component {
public:
    void WhenEntered(Ref<Collider> visitor) override;
};
