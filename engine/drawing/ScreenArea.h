#pragma once

#include "engine/math/Rect.h"

// The screen that cameras and the interface fill.
namespace ScreenArea {
void Size(int width, int height);  // in pixels; the host sets it before objects are made, and whenever the window changes
Vec2 Size();

Rect Used();  // the part (0..1) that pictures use: the whole screen up to 16:9, the middle of a wider one
}
