#pragma once

#include "engine/objects/Component.h"

class GateControl;

// The zone that opens a gate. It doesn't count its visitors: the first one to leave closes the gate.
class GateTrigger : public Component {
public:
    Ref<GateControl> gate;

    void WhenEntered(Ref<Collider> visitor) override;
    void WhenLeft(Ref<Collider> visitor) override;
};
