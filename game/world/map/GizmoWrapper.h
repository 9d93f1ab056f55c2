#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Marks a place for those who build a map: a ball of this size and colour. Players never see it.
class GizmoWrapper : public Component {
public:
    float size = 0;
    Colour color;

    // Spare: nothing calls these.
    void SetColorAndSize(Colour newColor, float newSize);
};
