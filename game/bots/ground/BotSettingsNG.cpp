#include "game/bots/ground/BotSettingsNG.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(BotSettingsNG, BotSettings, groundAngleMax, yAxisControlWaypointBack, yAxisControlWaypointFarX, yAxisControlWaypointCloseX,
            yAxisControlObstacle, dotProdRightFar, dotProdRightClose, xAxisControlMultiplier)
