#pragma once

#include "engine/objects/Component.h"

// Notifies a page when its wrapper, the object with everything that it shows, is shown or hidden.
class StateActiveChangeNotifier : public Component {
public:
    Event<bool> OnActiveStateChanged;

    void WhenEnabled() override { OnActiveStateChanged(true); }
    void WhenDisabled() override { OnActiveStateChanged(false); }
};
