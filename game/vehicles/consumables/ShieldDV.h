#pragma once

#include "engine/sound/AudioClip.h"
#include "game/vehicles/consumables/WornItem.h"

// The shield of the edition Drovane: a dome over the tank. It is only heard on the device that runs the tank.
class ShieldDV : public WornItem {
public:
    Shared<AudioClip> shieldOnSound, shieldWorkSound, shieldOffSound;

protected:
    Ref<SceneObject> Place() override;
    void Show(bool shown) override;
};
