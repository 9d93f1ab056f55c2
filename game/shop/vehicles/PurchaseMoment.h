#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "game/foundation/events/EventId.h"

class TweenBase;

// A vehicle that has just been bought is celebrated: an effect over it, a sound, and the button that takes it into battle blinks.
class PurchaseMoment : public Component {
public:
    Ref<SceneObject> effect;  // a template, shown where the hangar's vehicles stand
    float effectTime = 5;
    Shared<AudioClip> sound;
    Ref<TweenBase> nextStep;

    void WhenWoken() override;

private:
    void OnVehicleBought();
    void EndEffect();

    Ref<SceneObject> shown;
};
