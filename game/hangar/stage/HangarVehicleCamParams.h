#pragma once

#include "engine/objects/Component.h"

class CameraLookPoints;

// What the hangar's camera must know about a vehicle's model.
class HangarVehicleCamParams : public Component {
public:
    float minDistanceToVehicle = 0;  // the camera's nearest local z, which is below 0 because its parent is at the vehicle

    // Spare: nothing calls these.
    Ref<::CameraLookPoints> CameraLookPoints() const;  // null if the model has none
};
