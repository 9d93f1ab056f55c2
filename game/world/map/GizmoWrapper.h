#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Marks a place for people who edit the map's text. Size and colour describe a ball that nothing draws.
class GizmoWrapper : public Component {
public:
    float size = 0;
    Colour color;

    // Spare: nothing calls these.
    void SetColorAndSize(Colour newColor, float newSize);
};
