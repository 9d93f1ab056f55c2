#pragma once

#include "game/vehicles/gear/TransmissionController.h"

class VehicleController;

// The transmission of Yselle's tanks. Their wheels also roll while the tank only turns. Nortage's armoured cars have one, too, but nothing
// calls it: each WheelNG turns by itself.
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
