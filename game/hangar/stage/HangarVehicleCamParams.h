#pragma once

#include "engine/objects/Component.h"

class CameraLookPoints;

// What the hangar's camera must know of a vehicle's model.
class HangarVehicleCamParams : public Component {
public:
    float minDistanceToVehicle = 0;  // the camera's z in its rig when it is nearest: below 0, as the rig turns about the vehicle

    // Spare: nothing calls these.
    Ref<::CameraLookPoints> CameraLookPoints() const;  // none when the model has none
};
