#pragma once

#include "engine/drawing/chip/Image.h"

// The screen or window that the player looks at.
namespace Screen {
int Width();  // pixels
int Height();
bool FullScreen();
void Resolution(int width, int height, bool fullScreen);  // takes effect within two frames; does nothing on a phone or without a window
void Rotates(bool on);                                    // on: the picture turns when a phone is held upside down; off: it stays as it is
void StaysAwake(bool on);                                 // even if nobody touches it

// Everything that this frame shows, `scale` times as wide and high as the screen. Call it at the end of the frame: co_await EndOfFrame
Image Picture(int scale = 1);
}
