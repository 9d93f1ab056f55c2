#pragma once

#include "engine/objects/Component.h"

// A zone under the map: whoever falls into it comes back at a spawn point.
class TankUnderground : public Component {
public:
    void WhenEntered(Ref<Collider> visitor) override;
};
