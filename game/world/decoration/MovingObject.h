#pragma once

#include "engine/math/Quat.h"
#include "engine/objects/Component.h"

// Drifts without end, straight ahead or wandering, like a cloud, a bird or a balloon.
class MovingObject : public Component {
public:
    float speed = 5;                                                        // metres a second
    Vec3 direction = Vec3::Forward;                                         // in its own axes
    bool randomDirectionEnabled = false, verticalDirectionEnabled = false;  // whether it wanders; whether also up and down
    float rotationSpeed = 10;                                               // degrees a second
    float changeDirectionSeconds = 5, changeRotationSeconds = 2.5f;

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    void ChangeDirection();
    void ChangeRotation();

    Quat targetRotation;
};
