#pragma once

#include "engine/objects/SceneObject.h"

class FlightController;

// A part of a spaceship that goes from one pose to another when the ship gets fast: a wing that folds, a nozzle that opens.
class MovingPart : public Component {
public:
    Ref<SceneObject> mesh;                  // what moves
    Ref<SceneObject> from, to;              // their own poses are its poses at low and at high speed
    float speed = 0;                        // the share of the way still left that it makes in the time of a physics step
    float parentAccelerationThreshold = 0;  // the share of the ship's top speed above which it is fast

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<FlightController> flightController;  // none in the hangar
};
