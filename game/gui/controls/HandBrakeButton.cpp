#include "game/gui/controls/HandBrakeButton.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(HandBrakeButton, Component, btnHandBrake)
