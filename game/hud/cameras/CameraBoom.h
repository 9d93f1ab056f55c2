#pragma once

#include "engine/math/Pose.h"

class VehicleController;

// The boom that holds a battle camera. Only ground in the way shortens it, because everything else that hides the vehicle turns to glass.
// Its length changes slowly, but a new boom has the right length at once.
class CameraBoom {
public:
    // The pose of a camera meant to look from `place` at `lookPoint`. The boom starts above the middle of the hull. The camera looks in
    // the same direction at any length, so vehicle, sight and horizon keep their places in the picture. Uphill the boom leans back.
    Pose Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint);

    // Where the camera ends up if the boom starts at `from`, would reach to `place`, and there may be ground in between.
    Vec3 End(const VehicleController& vehicle, Vec3 from, Vec3 place);

private:
    float length = 0, lengthSpeed = 0;  // metres; metres a second
    float lean = 0, leanSpeed = 0;      // degrees; degrees a second
    bool isNew = true;
};
