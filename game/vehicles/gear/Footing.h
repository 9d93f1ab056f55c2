#pragma once

#include <cstdint>

#include "engine/math/Vec.h"

class RigidBody;
struct Contact;

// Brings what drives back to where it can: off its roof, its side and its tail, off a rock that keeps it from the ground, past
// what stands in its way. Its functions are called in each physics step.
class Footing {
public:
    // False while it lies or leans more than tracks and wheels can reach the ground. It is turned back then, whatever it touches, and
    // nothing else may move it.
    bool StandUp(RigidBody& body);

    // Whether its tracks or wheels push against something. Propped up by a rock it never touches the ground, and would wait for good.
    bool FindHold(const RigidBody& body, bool isOnGround);

    // There is one way past whatever stands before it: along its side if that is askew, else beside it if there is room. Another vehicle is
    // pushed, or slipped past. Told of each contact that lasts, it finds that way.
    void Meet(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid);

    // Turns this velocity, in its own frame, and its nose the way that it has found in the last step; `wanted` is its speed in the open,
    // `turn` the driver's own, in radians a second. True while something stands in its way: then nothing else may turn it.
    bool SlipOff(Vec3& velocity, float& turn, float wanted);

private:
    Vec3 past, pushed;              // in its own frame: the sum of the ways past all that it has met lately, and of the pushes back
    float side = 0;                 // -1 or 1: on which it gets past what it can't slide along
    float slide = 0;                // metres a second on that way
    double lying = 0, propped = 0;  // seconds that it has lain, or has hung on something, so far
    double held = 0;                // seconds for which what it met last still counts
    double movedAt = 0;             // when it last got ahead, or didn't want to
};
