#pragma once

union SDL_Event;

// Hands what the window reports to RawInput; `width` and `height` are those of the picture, in pixels.
void TakeWindowInput(const SDL_Event& event, int width, int height);

void OpenInputDevices();  // game pads and the acceleration sensor, which tell nothing until then
