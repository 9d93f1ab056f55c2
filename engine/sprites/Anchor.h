#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Rect.h"

// The point of a sprite, text or screen that stays in place. OfPicture: the picture's own anchor.
ENUM(Anchor, LowerLeft, LowerCenter, LowerRight, MiddleLeft, MiddleCenter, MiddleRight, UpperLeft, UpperCenter, UpperRight, OfPicture)

// As a fraction of width and height, from the lower left corner.
Vec2 ShareOf(Anchor anchor, Vec2 ofPicture = {0.5f, 0.5f});

// An area of this size, with its anchor at 0,0.
Rect AreaAround(Vec2 anchorShare, Vec2 size);
