#pragma once

#include "game/bots/brain/BotSettings.h"

// The settings of Nortage's bots, whose tanks run on wheels and steer only while they roll.
class BotSettingsNG : public BotSettings {
public:
    float groundAngleMax = 5;  // degrees of a climb that takes full throttle

    // The throttle, by where the next corner of the path lies.
    float yAxisControlWaypointBack = 0.75f;
    // Ahead, but far to the side: with 0 it turns while it rolls out. Ahead and a little to the side.
    float yAxisControlWaypointFarX = 0, yAxisControlWaypointCloseX = 0.75f;
    float yAxisControlObstacle = 0;  // behind, with something in the way ahead

    float dotProdRightFar = 0.4f, dotProdRightClose = 0.05f;  // sines of the angles from which it is that far to the side
    float xAxisControlMultiplier = 1.65f;                     // from that sine to the steering
};
