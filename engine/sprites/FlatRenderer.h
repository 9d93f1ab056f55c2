#pragma once

#include <vector>

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Rect.h"

class SpritePainter;

// What interface cameras draw: sprites and texts. What stands later in the scene lies on top, unless `sortingOrder` differs.
class FlatRenderer : public ObjectRenderer {
public:
    Colour colour;

    virtual Rect Area() = 0;                    // what it covers in its object's frame; a flipped one has a negative size
    virtual void Paint(SpritePainter& to) = 0;  // in its object's frame

    Box Bounds() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class DrawingOrder;
    static inline int made = 0;
    const int number = ++made;  // later ones on the same object lie on top
    static std::vector<FlatRenderer*> shown;
    size_t place = 0;  // there
};
