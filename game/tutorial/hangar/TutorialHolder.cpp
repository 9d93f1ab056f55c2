#include "game/tutorial/hangar/TutorialHolder.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/CameraAnchor.h"

SCENE_CLASS(TutorialHolder, Component, wrapper, anchors)
