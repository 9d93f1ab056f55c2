#pragma once

#include "engine/objects/Component.h"

class VehicleController;

// Hides the player's vehicle while the camera is inside it. Sits on the camera's object, beside a trigger.
class VehicleCameraCollision : public Component {
public:
    void WhenWoken() override;
    void WhenEntered(Ref<Collider> visitor) override { ShowIfOwn(visitor, false); }
    void WhenLeft(Ref<Collider> visitor) override { ShowIfOwn(visitor, true); }

private:
    void OnMainTankAppeared();
    void ShowIfOwn(const Ref<Collider>& part, bool shown);

    Ref<VehicleController> myVehicle;
};
