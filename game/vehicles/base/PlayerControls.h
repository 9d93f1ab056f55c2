#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

class SceneObject;

// The player's controls as vehicles read them. A window that is open over the battle takes most of them away.
namespace PlayerControls {
inline Ref<SceneObject> table, settings;  // these windows; each sets its own when it wakes
bool AreTaken();                          // whether one is open; guns that fire by themselves then hold their fire

// Actions are named as in Bravik::Input. While a window is open, only driving on the ground, the throttle, centring the turret and
// consumables still work.
bool GetButton(const std::string& action);
bool GetButtonDown(const std::string& action);
float GetAxis(const std::string& action);
Vec3 Tilt();  // of the device; while a window is open, as if it were held level

// Written by the controls and settings on the battle's screen.
inline float throttle = 0;                      // where the slider is: 0 at the bottom (for helicopters -1), 1 at the top
inline float turretRotationSensitivity = 0.5f;  // 0 to 1; at 0.5 the turret's speed is proportional to its axis
inline Vec2 tiltStrength;                       // how strongly a tilt steers, sideways and upright
}
