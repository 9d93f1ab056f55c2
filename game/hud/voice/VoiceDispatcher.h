#pragma once

#include "engine/objects/Component.h"

// Turns events into lines of the voice. The hangar and every battle have one.
class VoiceDispatcher : public Component {
public:
    // Whether it receives requests. A tutorial lesson with a voice line waits for this. It is true even if the voice is turned off or the
    // language has none, so that nobody waits for ever.
    static bool IsInitialized() { return bool(instance); }

    void WhenWoken() override;

private:
    static inline Ref<VoiceDispatcher> instance;
};
