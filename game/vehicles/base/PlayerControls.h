#pragma once

#include <string>

#include "engine/math/Vec.h"

// What the player asks of his vehicle, which hears him only here: a window over the battle takes the controls away.
namespace PlayerControls {
bool AreTaken();  // guns that fire by themselves wait meanwhile

// By the names of actions, as in Bravik::Input. Behind a window he asks nothing, but for what that leaves him.
bool GetButton(const std::string& action);
bool GetButtonDown(const std::string& action);
float GetAxis(const std::string& action);
Vec3 Tilt();  // of the device; behind a window as it was calibrated
}
