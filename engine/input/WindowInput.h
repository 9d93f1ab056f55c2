#pragma once

union SDL_Event;

// Passes the window's events on to RawInput. `width` and `height` are those of the picture, in pixels.
void TakeWindowInput(const SDL_Event& event, int width, int height);

void OpenInputDevices();  // gamepads and the acceleration sensor, which report nothing until then
