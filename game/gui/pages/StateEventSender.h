#pragma once

#include "engine/objects/Component.h"

// Tells when its object is shown and hidden, so that panels and rows close the gap.
class StateEventSender : public Component {
public:
    Event<Ref<StateEventSender>, bool> StateChanged;

    void WhenEnabled() override { StateChanged(this, true); }
    void WhenDisabled() override { StateChanged(this, false); }
};
