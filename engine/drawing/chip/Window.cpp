#include "engine/drawing/chip/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cassert>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

#include "engine/device/Device.h"
#include "engine/drawing/chip/Gl.h"

static constexpr float usualDpi = 96;

static std::runtime_error Failure(const std::string& what) {
    return std::runtime_error(what + ": " + SDL_GetError());
}

// SDL's offscreen driver draws without a display. It is refused if a window was asked for: the game would run where nobody sees it.
static void StartVideo(bool inMemory) {
    constexpr const char* offscreen = "offscreen";
    if (inMemory) SDL_SetHint(SDL_HINT_VIDEODRIVER, offscreen);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Failure("No video driver starts");
    if (!inMemory && std::string_view(SDL_GetCurrentVideoDriver()) == offscreen)
        throw std::runtime_error("No window opens: there is no display that answers");
}

static std::string Text(GLenum what) {
    const GLubyte* text = glGetString(what);
    return text ? reinterpret_cast<const char*>(text) : "";
}

static int Number(GLenum what) {
    GLint number = 0;
    glGetIntegerv(what, &number);
    return number;
}

// Most drivers don't say how much memory they have.
static int GraphicsMemoryMB() {
    constexpr GLenum kilobytes = 0x9047;  // GPU_MEMORY_INFO_DEDICATED_VIDMEM
    return SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info") ? Number(kilobytes) / 1024 : 0;
}

// How much of its size a window may have to fit on the screen. A higher one would lose its lowest part, on many laptops the vehicle's
// armour. SDL can't tell the title bar's height in advance.
static float ShareOnScreen(const Window::Settings& settings) {
    constexpr int titleBar = 50;
    SDL_Rect free;
    if (settings.inMemory || SDL_GetDisplayUsableBounds(0, &free) != 0) return 1;
    return std::min({1.f, float(free.w) / float(settings.width), float(free.h - titleBar) / float(settings.height)});
}

Window::Window(const Settings& settings) {
    assert(settings.width > 0 && settings.height > 0);
    assert(settings.samples.value_or(0) >= 0);
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    StartVideo(settings.inMemory);

    // Set the attributes first, because SDL chooses the driver by them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);  // like SampledPicture's, because the chip can't copy between different formats

    // The driver stays loaded until the program ends, because it leaks memory each time it is unloaded, and starts slowly.
    static const bool loaded = SDL_GL_LoadLibrary(nullptr) == 0;
    if (!loaded) throw Failure("No OpenGL driver loads");

    // A surface in memory keeps its initial size, so create it with the right one. On a small screen the window opens maximised, and has
    // the size that fits once the player restores it.
    const float share = ShareOnScreen(settings);
    const uint32_t maximised = share < 1 ? SDL_WINDOW_MAXIMIZED : 0;
    window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(float(settings.width) * share),
                              int(float(settings.height) * share),
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | maximised);
    if (!window) throw Failure("No window opens");
    context = SDL_GL_CreateContext(window);
    if (!context) {
        SDL_DestroyWindow(window);
        throw Failure("OpenGL ES 3 does not start");
    }
    Gl::context++;  // everything that an earlier context had is sent again
    SDL_GL_SetSwapInterval(1);
    const std::string drawnBy = Text(GL_RENDERER);
    const int version = Number(GL_MAJOR_VERSION);
    Device::GraphicsFacts("OpenGLES" + std::to_string(version), drawnBy, GraphicsMemoryMB(), version * 10 + Number(GL_MINOR_VERSION));
    samples = settings.samples.value_or(drawnBy.find("llvmpipe") == drawnBy.npos ? 4 : 0);
    Measure();
}

Window::~Window() {
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
}

float Window::Dpi() const {
    float dpi = 0;
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dpi, nullptr, nullptr);
    return dpi > 0 ? dpi : usualDpi;
}

int Window::PicturesASecond() const {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode);
    return mode.refresh_rate;
}

bool Window::IsMinimised() const {
    return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

void Window::Listen(std::function<void(const SDL_Event&)> listener) {
    assert(listener);
    listeners.push_back(std::move(listener));
}

bool Window::TakeEvents() {
    bool open = true;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) open = false;
        if (event.type == SDL_RENDER_DEVICE_RESET) Gl::context++;  // a phone took the old context away, and SDL has made another
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Measure();
        // The system may make a covered window wait a second for each picture, and the battle would almost stand still.
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) SDL_GL_SetSwapInterval(0);
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) SDL_GL_SetSwapInterval(1);
        for (auto& listener : listeners) listener(event);
    }
    return open;
}

void Window::Show() {
    SDL_GL_SwapWindow(window);
}

void Window::Measure() {
    SDL_GL_GetDrawableSize(window, &width, &height);
}
