#pragma once

#include <cstdint>

#include "engine/math/Vec.h"

class RigidBody;
struct Contact;

// Keeps tanks and cars from getting stuck: turns them back onto their tracks or wheels, lets them drive off a rock that props them up, and
// leads them past what stands in their way. The vehicle calls the first two and SlipOff in each physics step.
class Footing {
public:
    // Turns the vehicle back if it lies, or leans so far that its tracks or wheels can't reach the ground. False as long as that takes:
    // then nothing else may move it.
    bool StandUp(RigidBody& body);

    // Whether it can drive: it is on the ground, or has hung on something, such as a rock, so long that it would stay there for good.
    bool FindHold(const RigidBody& body, bool isOnGround);

    // Told of each contact that lasts, it looks for a way past what the vehicle has met: along a wall that is askew, else round it if there
    // is room. Other vehicles are pushed, or slipped past. `throttle` is the driver's, below 0 backwards; `solid` the layers of all that
    // can stand in the way.
    void Meet(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid);

    // Turns velocity and nose the way that Meet has found. `velocity` is in the vehicle's own frame; `turn` comes as the driver's, in
    // radians a second, and `wanted` is the speed that he would have in the open. True while something stands in the way: then `turn` holds
    // even if he doesn't steer.
    bool SlipOff(Vec3& velocity, float& turn, float wanted);

private:
    Vec3 past, pushed;              // in the vehicle's frame: sums of the ways past all that it has met lately, and of their pushes
    float side = 0;                 // -1 left, 1 right: where it goes round what it can't slide along; 0: it doesn't
    float slide = 0;                // metres a second on the way past
    double lying = 0, propped = 0;  // seconds that it has lain, or has hung on something, so far
    double held = 0;                // seconds for which what it met last still counts
    double movedAt = 0;             // when it last got ahead, or the driver didn't want to
};
