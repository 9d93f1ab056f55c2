/*
 * Registers the throttle and its button methods; all instances share AccelerationValue.
 */
#include "game/spare/Throttle.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(Throttle, Component, OnHigherThrottle, OnLowerThrottle, OnThrottleBtnRelease)
