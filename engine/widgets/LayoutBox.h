#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// A box whose corners can be moved. Its items follow.
class LayoutBox : public Component {
public:
    // An item's pinned edges keep their distance from the same edges of the box. If two opposite edges are pinned, the item grows with the
    // box: sprites with dimensions, scroll areas, colliders and layout boxes can. If neither is, it stays in the middle.
    struct Item {
        Ref<SceneObject> object;
        bool left = false, right = false, top = false, bottom = false;
    };

    Rect area{0, 0, 100, 100};  // in object coordinates
    std::vector<Item> items;

    Event<Vec3, Vec3> OnReshape;  // how far the corners moved

    Vec3 MinBounds() const;  // the lower left corner in the world
    Vec3 MaxBounds() const;
    // Moves the lower left and the upper right corner. Without updateChildren, the items stay as they are.
    virtual void Reshape(Vec3 moveMin, Vec3 moveMax, bool updateChildren = true);
};
