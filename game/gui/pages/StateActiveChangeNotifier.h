#pragma once

#include "engine/objects/Component.h"

// Tells pages when their wrapper is shown and hidden.
class StateActiveChangeNotifier : public Component {
public:
    Event<bool> OnActiveStateChanged;

    void WhenEnabled() override { OnActiveStateChanged(true); }
    void WhenDisabled() override { OnActiveStateChanged(false); }
};
