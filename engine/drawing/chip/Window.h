#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

union SDL_Event;
struct SDL_Window;

// The program's only window, with its drawing surface. A window in memory needs no display, so everything that draws also runs on a machine
// without a screen.
class Window {
public:
    struct Settings {
        std::string title;
        int width = 1280, height = 720;  // in pixels; a phone always fills its screen
        bool inMemory = false;           // shows no window, even if there is a display
        std::optional<int> samples;      // per pixel of the world, for smooth edges; by default 4, or 0 without a graphics chip
    };

    explicit Window(const Settings& settings);  // throws std::runtime_error if nothing can be drawn
    ~Window();
    Window(const Window&) = delete;

    int Width() const { return width; }  // of the drawing surface, in pixels; they follow the window
    int Height() const { return height; }
    float Dpi() const;            // never 0
    int PicturesASecond() const;  // the refresh rate of its screen; 0 if it is unknown
    int Samples() const { return samples; }
    bool IsMinimised() const;

    // Every listener gets every event: touches, keys, text, focus.
    void Listen(std::function<void(const SDL_Event&)> listener);
    bool TakeEvents();  // once a frame; false when the player has closed the window

    void Show();  // what was drawn since the last call

private:
    void Measure();

    SDL_Window* window = nullptr;
    void* context = nullptr;
    int width = 0, height = 0, samples = 0;
    std::vector<std::function<void(const SDL_Event&)>> listeners;
};
