#include "game/training/BattleTutorialSpaceships.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(BattleTutorialSpaceships, BattleTutorialFlights)
