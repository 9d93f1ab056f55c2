#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

// The box of the leaderboards in the hangar.
class ScoresController : public Component {
public:
    static inline Ref<ScoresController> Instance;

    Ref<SceneObject> btnToggleArrow;
    Ref<SceneObject> mainBackground;  // shown while the box is open; the hangar's camera leaves fingers on it alone

    void WhenWoken() override { Instance = this; }
};
