#pragma once

#include <vector>

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Rect.h"

class SpritePainter;

// Base of what interface cameras draw: sprites and texts. Objects further down in the scene are drawn on top, unless
// `sortingOrder` says otherwise.
class FlatRenderer : public ObjectRenderer {
public:
    Colour colour;

    virtual Rect Area() = 0;                    // what it covers, in object coordinates; the size is negative if it is flipped
    virtual void Paint(SpritePainter& to) = 0;  // in object coordinates

    Box Bounds() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class DrawingOrder;  // in engine/widgets; sorts `shown`
    static inline int made = 0;
    const int number = ++made;  // later ones on the same object lie on top
    static std::vector<FlatRenderer*> shown;
    size_t place = 0;  // its index in `shown`
};
