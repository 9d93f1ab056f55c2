#pragma once

#include "engine/drawing/chip/Image.h"

// What the player looks at.
namespace Screen {
int Width();  // pixels
int Height();
bool FullScreen();
void Resolution(int width, int height, bool fullScreen);  // in force within two frames; a phone and a run without a window keep theirs
void Rotates(bool on);                                    // with a phone that is turned upside down; off: it stays as it is held now
void StaysAwake(bool on);                                 // though nobody touches it

// All that this frame shows, `scale` times as wide and high as the screen. Ask for it at the frame's end: co_await EndOfFrame
Image Picture(int scale = 1);
}
