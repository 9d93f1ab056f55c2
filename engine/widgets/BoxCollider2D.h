#pragma once

#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// The area in which the clickable item on the same object can be touched. While this is disabled, the item can't be touched.
class BoxCollider2D : public Component {
public:
    Vec3 centre;  // in object coordinates; z lifts the item above others, as `sortingOrder` does for what is drawn
    Vec3 size;

    Rect Area() const { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }
};
