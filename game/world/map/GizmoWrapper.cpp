#include "game/world/map/GizmoWrapper.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(GizmoWrapper, Component, size, color)

void GizmoWrapper::SetColorAndSize(Colour newColor, float newSize) {
    color = newColor;
    size = newSize;
}
