#pragma once

#include "engine/objects/SceneObject.h"

class VehicleController;

// The wreck of a vehicle. It is removed when the vehicle's player leaves the battle.
class CrashTransformVehicle : public Component {
public:
    Ref<SceneObject> turret;  // the wreck's turret, which is rotated like the vehicle's was

    void Init(const Ref<VehicleController>& vehicle);  // call this when the wreck is placed
    void WhenWoken() override;

private:
    void OnTankLeftTheGame(int whoLeft);
    int playerId = 0;
};
