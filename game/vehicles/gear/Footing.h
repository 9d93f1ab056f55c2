#pragma once

#include <cstdint>

#include "engine/math/Vec.h"

class RigidBody;
struct Contact;

// Keeps tanks and cars from getting stuck: turns them back onto their tracks or wheels, lets them drive off a rock that they are stuck on,
// and leads them past obstacles. The vehicle calls StandUp, FindHold and SlipOff in each physics step.
class Footing {
public:
    // Turns the vehicle back up if it lies, or leans so far that its tracks or wheels can't reach the ground. Returns false for as long as
    // that takes: nothing else may move the vehicle then.
    bool StandUp(RigidBody& body);

    // Whether it can drive: it is on the ground, or has been stuck on a rock or the like for so long that it would stay there.
    bool FindHold(const RigidBody& body, bool isOnGround);

    // Handles each contact that lasts, and looks for a way past the obstacle: along a wall that is at an angle, otherwise around it if
    // there is room. Other vehicles are pushed or slipped past. `throttle` is the driver's, below 0 in reverse. `solid` has the layers of
    // everything that can be in the way.
    void Meet(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid);

    // Turns velocity and nose along the way that Meet has found. `velocity` is in the vehicle's local space. `turn` is passed as the driver
    // steers, in radians a second, and `wanted` is the speed that the vehicle would have without obstacles. Returns true while something is
    // in the way: then `turn` applies even if the driver doesn't steer.
    bool SlipOff(Vec3& velocity, float& turn, float wanted);

private:
    Vec3 past, pushed;                  // in local space: sums of the ways past all recent obstacles, and of their pushes
    float side = 0;                     // where it goes around an obstacle that it can't slide along: -1 left, 1 right, 0 not at all
    float slide = 0;                    // metres a second on the way past
    double lyingFor = 0, stuckFor = 0;  // seconds that it has been lying, or stuck on something
    double blockedFor = 0;              // seconds for which the last obstacle still counts
    double movedAt = 0;                 // when it last made progress, or the driver didn't want any
};
