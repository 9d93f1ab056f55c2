#pragma once

#include "engine/objects/SceneObject.h"

class FlightController;

// A part of a spaceship that goes from one pose to another when the ship gets fast: a wing that folds, a nozzle that opens.
class MovingPart : public Component {
public:
    Ref<SceneObject> mesh;                  // what moves
    Ref<SceneObject> from, to;              // their poses are those of `mesh` at low and at high speed
    float speed = 0;                        // share of the remaining way that it moves in the time of a physics step
    float parentAccelerationThreshold = 0;  // share of the ship's top speed that counts as fast

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<FlightController> flightController;  // null in the hangar
};
