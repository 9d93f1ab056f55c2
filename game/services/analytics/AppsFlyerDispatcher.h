#pragma once

#include "engine/objects/Component.h"

// Turns events of the game into the milestones that the attribution service counts.
class AppsFlyerDispatcher : public Component {
public:
    void WhenWoken() override;
};
