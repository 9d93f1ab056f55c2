#pragma once

#include "engine/objects/Component.h"

// Sends an event when its object is shown or hidden, so that panels and rows can close the gap.
class StateEventSender : public Component {
public:
    Event<Ref<StateEventSender>, bool> StateChanged;

    void WhenEnabled() override { StateChanged(this, true); }
    void WhenDisabled() override { StateChanged(this, false); }
};
