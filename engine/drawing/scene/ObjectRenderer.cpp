#include "engine/drawing/scene/ObjectRenderer.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(ObjectRenderer, Component, sortingOrder)
