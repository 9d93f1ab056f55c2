#include "engine/sprites/Anchor.h"

Vec2 ShareOf(Anchor anchor, Vec2 ofPicture) {
    if (anchor == Anchor::OfPicture) return ofPicture;
    const int place = int(anchor);
    return {float(place % 3) / 2, float(place / 3) / 2};
}

Rect AreaAround(Vec2 anchorShare, Vec2 size) {
    return {-anchorShare.x * size.x, -anchorShare.y * size.y, size.x, size.y};
}
