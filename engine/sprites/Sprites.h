#pragma once

#include "engine/math/Rect.h"

class SpriteBatch;

// The interface's part of a frame, for the host to call:
//     at start and whenever the window changes: ScreenSize, before objects are made
//     each frame, after RawInput::NextFrame and before Frame::FirstFrameHooks: TakeInput
//     after Frame::FrameHooks: Draw, then Renderer::Draw(batch) over the world's picture
//     while TextInput::Active() says so: the screen keyboard
namespace Sprites {
void ScreenSize(int width, int height);  // in pixels
Vec2 ScreenSize();

// The part (0..1) of the screen that is used: all of it up to 16:9, its middle on wider ones. For the world's cameras too.
Rect ScreenPart();

void TakeInput();               // what fingers, mouse and keys do to items, scroll areas and text fields
void Draw(SpriteBatch& batch);  // adds everything that the interface cameras see

extern bool inputOn;     // off: no item hears anything
extern bool multiTouch;  // off: only the first finger counts
}
