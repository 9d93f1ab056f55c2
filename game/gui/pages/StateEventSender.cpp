#include "game/gui/pages/StateEventSender.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(StateEventSender, Component)
