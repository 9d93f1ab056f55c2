#pragma once

#include "engine/math/Vec.h"

class RigidBody;

// Brings what drives back to where it can: off its roof, its side and its tail, off a rock that keeps it from the ground, out of a
// corner. Its functions are called in each physics step.
class Footing {
public:
    // False while it lies or leans more than tracks and wheels can reach the ground. It is turned back then, whatever it touches, and
    // nothing else may move it.
    bool Stands(RigidBody& body);

    // Whether its tracks or wheels push against something. Propped up by a rock it never touches the ground, and would wait for good.
    bool HasHold(const RigidBody& body, bool isOnGround);

    // Astride the corner of a wall nothing helps it. When the driver has tried for a while it jumps the way it leans.
    void HopWhenWedged(RigidBody& body, bool tries);

private:
    double lying = 0, propped = 0, wedged = 0;  // seconds so far
    Vec3 wedgedPlace;
};
