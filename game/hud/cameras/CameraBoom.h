#pragma once

#include "engine/math/Pose.h"

class VehicleController;

// What a battle camera hangs on. Only ground in its way makes it shorter, since all else that hides the vehicle turns to glass. Its length
// changes slowly; only a new boom has the right one at once.
class CameraBoom {
public:
    // The camera's pose, when it would look from this place at this point. The boom is held over the hull's middle, and the
    // camera looks the same way at any length, so vehicle, sight and horizon keep their places in the picture. Uphill the boom leans back.
    Pose Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint);

    // Where the camera hangs, when the boom is held at `from` and would reach to `place`, and ground may be in between.
    Vec3 End(const VehicleController& vehicle, Vec3 from, Vec3 place);

private:
    float length = 0, lengthSpeed = 0;  // metres; metres a second
    float lean = 0, leanSpeed = 0;      // degrees; degrees a second
    bool isNew = true;
};
