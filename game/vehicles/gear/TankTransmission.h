#pragma once

#include "game/vehicles/gear/TransmissionController.h"

class VehicleController;

// The transmission of a tank, and of Nortage's armoured cars. Their wheels also roll while the vehicle only turns.
class TankTransmission : public TransmissionController {
public:
    void WhenWoken() override;
    void Receive() override;  // takes over how its owner drives and steers, in each step

private:
    Ref<VehicleController> tankController;
};

// As the templates of Yselle and Nortage name it.
class TransmissionControllerYS : public TankTransmission {};
class TransmissionControllerNG : public TankTransmission {};
