#pragma once

#include "engine/objects/Component.h"

// Turns game events into the milestones that the attribution service counts.
class AppsFlyerDispatcher : public Component {
public:
    void WhenWoken() override;
};
