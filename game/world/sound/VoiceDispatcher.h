#pragma once

#include "engine/objects/Component.h"

// Turns what happens into lines of the voice. One stands in the hangar and in every battle.
class VoiceDispatcher : public Component {
public:
    // Whether it hears requests; a lesson with a line to say waits for that. It hears them even when the voice is turned off or the
    // language has none, so that nobody waits in vain.
    static bool IsInitialized() { return bool(instance); }

    void WhenWoken() override;

private:
    static inline Ref<VoiceDispatcher> instance;
};
