#pragma once

#include <vector>

#include "engine/objects/Component.h"

class CarController;
class Wheel;

// Spins and steers the wheels of a car as they are seen. On its owner's device that is done by Receive, from the engine and the controls.
// The others don't know these: there the car calls Spin and Turn with how it moves.
class TransmissionController : public Component {
public:
    bool inverse = false;  // the wheels' axes point to the left

    void WhenWoken() override;
    virtual void Receive();                     // in each physics step
    void Spin(float speed, float yawRate = 0);  // metres and radians a second: while it turns, the outer wheels roll faster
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
