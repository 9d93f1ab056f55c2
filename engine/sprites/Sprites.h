#pragma once

#include "engine/math/Rect.h"

class SpriteBatch;

// The interface's part of a frame, for the host to call:
//     at start and whenever the window changes: ScreenSize, before objects are made
//     each frame, after RawInput::NextFrame and before Frame::FirstFrameHooks: TakeInput
//     after Frame::FrameHooks: Draw into a cleared batch, then Renderer::Draw(batch) over the world's picture
//     while there is a TextInput::Active(): the screen keyboard
namespace Sprites {
void ScreenSize(int width, int height);  // in pixels
Vec2 ScreenSize();
Rect VisibleArea();  // what interface cameras see, in their units

// The part (0..1) of the screen that is used: all of it up to 16:9, its middle on wider ones. For the world's cameras too.
Rect ScreenPart();

// Pixels from the screen's lower left corner, and units of the interface.
Vec2 ToScreen(Vec2 point);
Vec2 FromScreen(Vec2 pixel);

void TakeInput();               // what fingers and the mouse do to items and scroll areas
void Draw(SpriteBatch& batch);  // adds everything that the interface cameras see

extern bool inputOn;     // off: no item hears anything
extern bool multiTouch;  // off: only one finger at a time counts
}
