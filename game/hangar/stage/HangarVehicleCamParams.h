#pragma once

#include "engine/objects/Component.h"

class CameraLookPoints;

// What the hangar's camera must know of a vehicle's model.
class HangarVehicleCamParams : public Component {
public:
    float minDistanceToVehicle = 0;  // the nearest depth of the camera in its rig: below 0

    // Spare: nothing calls these.
    Ref<::CameraLookPoints> CameraLookPoints() const;  // none when the model has none
};
