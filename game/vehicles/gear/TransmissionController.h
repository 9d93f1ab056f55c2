#pragma once

#include <vector>

#include "engine/objects/Component.h"

class CarController;
class Wheel;

// Spins and steers the visible wheels of a car. On its owner's device, Receive does this from the engine and the controls. Other devices
// don't know these, so the car calls Spin and Turn there, to match its movement.
class TransmissionController : public Component {
public:
    bool inverse = false;  // the wheels' axes point to the left

    void WhenWoken() override;
    virtual void Receive();                     // in each physics step
    void Spin(float speed, float yawRate = 0);  // metres and radians a second; in a turn the outer wheels roll faster
    void Turn(float value);                     // -1 to 1

protected:
    void TurnTowards(float requiredTurnValue, float share);

private:
    bool CheckFor4WD() const;

    Ref<CarController> carController;
    std::vector<Ref<Wheel>> wheels;
    bool is4WD = false;
    float currentTurnValue = 0;
};
