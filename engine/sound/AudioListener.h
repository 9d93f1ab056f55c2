#pragma once

#include "engine/objects/Component.h"

// The ears: sounds are heard from where its object stands. The one that was shown last counts.
class AudioListener : public Component {
public:
    static Ref<AudioListener> current;
    void WhenEnabled() override { current = this; }
};
