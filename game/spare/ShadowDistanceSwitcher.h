#pragma once

#include "engine/objects/Component.h"

// Spare: makes shadows reach this far for as long as it exists, at any quality that has shadows.
class ShadowDistanceSwitcher : public Component {
public:
    float shadowDistance = 400;

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    float storedShadowDistance = 0;
    int storedLevel = 0;
};
