#pragma once

#include "engine/objects/Component.h"

class VehicleController;

// Two ships that turn after each other at full speed stay on one circle, and neither gets the other into his sight. Who slows down does:
// the status line reminds a pilot of it after some seconds, until he has slowed down or somebody to shoot at.
class CirclingHint : public Component {
public:
    void WhenWoken() override;

private:
    void Look();
    void Show(bool shown);
    static bool IsSearching(VehicleController& me);

    float turnedFor = 0;  // seconds, without an enemy in his sight
    bool isShown = false;
};
