#pragma once

#include <cstdint>

#include "engine/math/Pose.h"

class VehicleController;

// What a battle camera hangs on. On the ground it is held at the vehicle's gun, so vehicle, sight and horizon keep their places in the
// picture. Only two things change, and both glide: its length, when a wall stands between, and how far it leans back, uphill. A new one is
// there at once.
class CameraBoom {
public:
    static constexpr float LargestGlass = 7;  // metres wide: trees, rocks and the like don't push it about, and are glass before the zoom

    // The camera's pose, when it would look from this place at this point. What stands between is on these layers.
    Pose Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint, uint32_t obstacles);

    // How much of this way from the vehicle it has before what stands between.
    Vec3 Shorten(const VehicleController& vehicle, Vec3 from, Vec3 way, uint32_t obstacles);

private:
    float share = 1, shareSpeed = 0;  // of the way from the gun to its place
    float lean = 0, leanSpeed = 0;    // degrees
    bool isNew = true;
};
