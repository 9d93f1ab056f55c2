#include "engine/widgets/BoxCollider2D.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(BoxCollider2D, Component, centre, size)
