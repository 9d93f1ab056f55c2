#pragma once

#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// Where a clickable item on the same object can be touched. Switched off with Enabled(false) it can't.
class BoxCollider2D : public Component {
public:
    Vec3 centre;  // in its object's frame; z lifts the item over others, like the sorting order of what is drawn
    Vec3 size;

    Rect Area() const { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }
};
