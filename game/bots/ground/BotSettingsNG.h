#pragma once

#include "game/bots/brain/BotSettings.h"

// The settings of Nortage's bots, whose tanks run on wheels and steer only while they roll.
class BotSettingsNG : public BotSettings {
public:
    float groundAngleMax = 5;  // degrees; a steeper climb takes full throttle

    // The throttle, depending on where the next corner of the path is.
    float yAxisControlWaypointBack = 0.75f;
    // Ahead but far to the side, where 0 lets it turn while it coasts; and ahead but a little to the side.
    float yAxisControlWaypointFarX = 0, yAxisControlWaypointCloseX = 0.75f;
    float yAxisControlObstacle = 0;  // behind, with something in the way ahead

    float dotProdRightFar = 0.4f, dotProdRightClose = 0.05f;  // sines of the angles from which a corner is far, or a little, to the side
    float xAxisControlMultiplier = 1.65f;                     // turns that sine into steering
};
