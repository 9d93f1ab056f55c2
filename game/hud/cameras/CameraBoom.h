#pragma once

#include "engine/math/Pose.h"

class VehicleController;

// What a battle camera hangs on. It hardly changes: what hides the vehicle turns to glass, see Veils, and only the ground brings the camera
// nearer. Nothing changes its length quickly. A new one is there at once.
class CameraBoom {
public:
    // The camera's pose, when it would look from this place at this point. It is held over the hull's middle and looks the same way
    // at any length, so vehicle, sight and horizon keep their places in the picture. Uphill it leans back.
    Pose Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint);

    // Where it ends, when it is held here and would reach there.
    Vec3 End(const VehicleController& vehicle, Vec3 from, Vec3 place);

private:
    float length = 0, lengthSpeed = 0;  // metres
    float lean = 0, leanSpeed = 0;      // degrees
    bool isNew = true;
};
