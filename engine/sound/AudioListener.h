#pragma once

#include "engine/objects/Component.h"

// The player's ears: sounds are heard from where this component's object stands. The listener that was shown last counts.
class AudioListener : public Component {
public:
    static Ref<AudioListener> current;
    void WhenEnabled() override { current = this; }
};
