#include "game/tutorial/hangar/TutorialHolder.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/CameraAnchor.h"

SCENE_CLASS(TutorialHolder, Component, wrapper, anchors)
