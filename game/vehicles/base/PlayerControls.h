#pragma once

#include <string>

#include "engine/math/Vec.h"

// What the player asks of his vehicle, which hears him only here: a window over the battle takes the controls away.
namespace PlayerControls {
bool AreTaken();  // guns that fire by themselves wait meanwhile

// By the names of actions, as in Bravik::Input. While a window is open, only driving on the ground, the throttle, the turret's centring
// and consumables still answer.
bool GetButton(const std::string& action);
bool GetButtonDown(const std::string& action);
float GetAxis(const std::string& action);
Vec3 Tilt();  // of the device; while a window is open, as if it were held level
}
