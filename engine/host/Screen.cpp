#include "engine/host/Screen.h"

#include "engine/device/Device.h"
#include "engine/host/FrameLoop.h"
#include "engine/host/Host.h"

#include <SDL.h>
#include <cassert>

namespace Screen {
int Width() {
    return FrameLoop::current ? FrameLoop::current->window.Width() : 1280;
}
int Height() {
    return FrameLoop::current ? FrameLoop::current->window.Height() : 720;
}

bool FullScreen() {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    return window && SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
}

void Resolution(int width, int height, bool fullScreen) {
    assert(width > 0 && height > 0);
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    if (!window || !Host::Options().window) return;
    // A phone's window always has the size of the screen.
    SDL_SetWindowFullscreen(window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!fullScreen) SDL_SetWindowSize(window, width, height);
}

void Rotates(bool on) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    if (!window || !Device::Handheld()) return;
    const bool isFlipped = SDL_GetDisplayOrientation(0) == SDL_ORIENTATION_LANDSCAPE_FLIPPED;
    SDL_SetHint(SDL_HINT_ORIENTATIONS, on ? "LandscapeLeft LandscapeRight" : isFlipped ? "LandscapeLeft" : "LandscapeRight");
    for (const SDL_bool resizable : {SDL_FALSE, SDL_TRUE}) SDL_SetWindowResizable(window, resizable);  // a change makes SDL read the hint
}

void StaysAwake(bool on) {
    if (FrameLoop::current) on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

Image Picture(int scale) {
    return FrameLoop::current ? FrameLoop::current->Picture(scale) : Image();
}
}
