#pragma once

#include "engine/math/Rect.h"

// The screen that cameras and the interface fill.
namespace ScreenArea {
void Size(int width, int height);  // in pixels; the host tells it before objects are made, and whenever the window changes
Vec2 Size();

Rect Used();  // the part (0..1) that pictures keep to: all of it up to 16:9, its middle on wider ones
}
