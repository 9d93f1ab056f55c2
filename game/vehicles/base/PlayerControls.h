#pragma once

#include <string>

#include "engine/math/Vec.h"

// The player's controls as vehicles read them. A window that is open over the battle takes most of them away.
namespace PlayerControls {
bool AreTaken();  // whether such a window is open; guns that fire by themselves then hold their fire

// Actions are named as in Bravik::Input. While a window is open, only driving on the ground, the throttle, centring the turret and
// consumables still work.
bool GetButton(const std::string& action);
bool GetButtonDown(const std::string& action);
float GetAxis(const std::string& action);
Vec3 Tilt();                // of the device; while a window is open, as if it were held level
inline float throttle = 0;  // where the slider on the screen is: 0 at the bottom (for helicopters -1), 1 at the top
}
