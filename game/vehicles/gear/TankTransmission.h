#pragma once

#include "game/vehicles/gear/TransmissionController.h"

class VehicleController;

// The transmission of a tank, and of Nortage's armoured cars. Their wheels also roll while the vehicle only turns.
class TankTransmission : public TransmissionController {
public:
    void WhenWoken() override;
    void Receive() override;  // follows how its owner drives and steers, in each physics step

private:
    Ref<VehicleController> tankController;
};

// The names by which the templates of Yselle and Nortage know it.
class TransmissionControllerYS : public TankTransmission {};
class TransmissionControllerNG : public TankTransmission {};
