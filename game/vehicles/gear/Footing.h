#pragma once

#include <cstdint>
#include <utility>

#include "engine/math/Vec.h"

class RigidBody;
struct Contact;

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

    // Physics lets it slide along a wall that it meets at an angle, but its flat nose would stay behind any rock that reaches a hand's
    // width into its way. Told of each contact that lasts, it finds the side to which it gets past.
    void Graze(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid);

    // Turns this velocity, in its own frame, off what it has grazed in the last step; `wanted` is its speed in the open. While it is true
    // only the driver may turn it: a wall would turn its nose in, and hold it. His own turn, in radians a second, is 0 when he steers into
    // what he has grazed: he would circle about it.
    bool SlipOff(Vec3& velocity, float& turn, float wanted);

    // Whether something has stood across its way since this was last asked. Wheels turn no car that stands.
    bool WasHeld() { return std::exchange(isHeld, false); }

private:
    bool isHeld = false;
    float sidestep = 0;                         // -1 or 1
    Vec3 alongWall;                             // the way that one leaves it
    double lying = 0, propped = 0, wedged = 0;  // seconds so far
    Vec3 wedgedPlace;
};
