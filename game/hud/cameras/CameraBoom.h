#pragma once

#include <cstdint>

#include "engine/math/Pose.h"

class VehicleController;

// What a battle camera hangs on. On the ground it is held at the vehicle's gun, so vehicle, sight and horizon keep their places in the
// picture. Only two things change, and both glide: its length, when a wall stands between, and how far it leans back, uphill.
class CameraBoom {
public:
    struct Obstacles {
        uint32_t layers = 0;
        float radius = 0.3f;  // one so near to the line of sight is in the way
        float gap = 1;        // from the camera to it, metres
        float speed = 18;     // to that place and back, metres a second
    };

    void Begin() { isNew = true; }  // the next view is there at once

    // The camera's pose, when it would look from this place at this point.
    Pose Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint, const Obstacles& obstacles);

    // How much of this way from the vehicle it has before what stands between.
    Vec3 Shorten(const VehicleController& vehicle, Vec3 from, Vec3 way, const Obstacles& obstacles);

private:
    float share = 1, shareSpeed = 0;  // of the way from the gun to its place
    float lean = 0, leanSpeed = 0;    // degrees
    bool isNew = true;
};
