#include "engine/input/WindowInput.h"

#include "engine/input/RawInput.h"

#include <SDL.h>

#include <algorithm>
#include <array>

namespace {
using Kind = RawEvent::Kind;

// The system's numbers for fingers are arbitrary. Here fingers count from 0, and a lifted finger's number is free again.
int FingerNumber(SDL_FingerID id, bool lifted) {
    static std::array<std::pair<SDL_FingerID, bool>, 16> fingers;  // by number: the system's own number, and whether it is down
    auto place = std::ranges::find(fingers, std::pair(id, true));
    if (place == fingers.end()) place = std::ranges::find(fingers, false, &std::pair<SDL_FingerID, bool>::second);
    if (place == fingers.end()) return -1;
    *place = {id, !lifted};
    return int(place - fingers.begin());
}

// Mouse positions come in the window's units, which on some screens are larger than pixels.
Vec2 MousePixels(Uint32 windowId, int x, int y, int width, int height) {
    int windowWidth = width, windowHeight = height;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &windowWidth, &windowHeight);
    return {float(x) * float(width) / float(std::max(windowWidth, 1)),
            float(height) - float(y) * float(height) / float(std::max(windowHeight, 1))};
}

void TakeFinger(const SDL_TouchFingerEvent& event, Kind kind, int width, int height) {
    const int finger = FingerNumber(event.fingerId, kind == Kind::FingerUp);
    if (finger >= 0) RawInput::Take({kind, finger, {event.x * float(width), (1 - event.y) * float(height)}});
}

void TakeMouseButton(const SDL_MouseButtonEvent& event, Kind kind, int width, int height) {
    if (event.which == SDL_TOUCH_MOUSEID) return;  // the finger sends its own events
    const int button = event.button == SDL_BUTTON_LEFT     ? 0
                       : event.button == SDL_BUTTON_MIDDLE ? 1
                       : event.button == SDL_BUTTON_RIGHT  ? 2
                                                           : -1;
    if (button >= 0) RawInput::Take({kind, button, MousePixels(event.windowID, event.x, event.y, width, height)});
}

void TakeKey(const SDL_KeyboardEvent& event, Kind kind) {
    const SDL_Scancode key = event.keysym.scancode;
    const bool isBack = key == SDL_SCANCODE_ESCAPE || key == SDL_SCANCODE_AC_BACK;
    if (isBack && event.repeat) return;  // however long it is held, it must close only one thing
    RawInput::Take({kind, isBack ? int(Key::Escape) : int(key)});
}

// The strongest push among all gamepads. One that just lies there still reports tiny movements, and would otherwise override the stick that
// the player is holding.
int FarthestPush(SDL_GameControllerAxis axis) {
    int farthest = 0;
    for (int i = 0; i < SDL_NumJoysticks(); ++i) {
        const int push = SDL_GameControllerGetAxis(SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i)), axis);
        if (std::abs(push) > std::abs(farthest)) farthest = push;
    }
    return farthest;
}

void TakeAxis(SDL_GameControllerAxis axis) {
    const bool pointsDown = axis == SDL_CONTROLLER_AXIS_LEFTY || axis == SDL_CONTROLLER_AXIS_RIGHTY;
    const float value = std::max(float(FarthestPush(axis)) / 32767, -1.f);
    RawInput::Take({RawEvent::Kind::PadAxis, axis, {pointsDown ? -value : value, 0}});
}

// The sensor reports the push against gravity, along the axes of a device held upright. The game wants gravity's pull, along the
// axes of the picture.
void TakeAcceleration(const SDL_SensorEvent& event) {
    const Vec3 pull = Vec3{event.data[0], event.data[1], event.data[2]} / -SDL_STANDARD_GRAVITY;
    switch (SDL_GetDisplayOrientation(0)) {
        case SDL_ORIENTATION_LANDSCAPE:  // the right edge is up
            return RawInput::Acceleration({-pull.y, pull.x, pull.z});
        case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
            return RawInput::Acceleration({pull.y, -pull.x, pull.z});
        case SDL_ORIENTATION_PORTRAIT_FLIPPED:
            return RawInput::Acceleration({-pull.x, -pull.y, pull.z});
        default:
            return RawInput::Acceleration(pull);
    }
}
}

void OpenInputDevices() {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return;
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL && SDL_SensorOpen(i)) return;
}

void TakeWindowInput(const SDL_Event& event, int width, int height) {
    switch (event.type) {
        case SDL_KEYDOWN:
            return TakeKey(event.key, Kind::KeyDown);
        case SDL_KEYUP:
            return TakeKey(event.key, Kind::KeyUp);
        case SDL_TEXTINPUT:
            return RawInput::Take({Kind::Text, 0, {}, event.text.text});
        case SDL_TEXTEDITING:
            return RawInput::Take({Kind::Composition, 0, {}, event.edit.text});
        case SDL_TEXTEDITING_EXT:
            RawInput::Take({Kind::Composition, 0, {}, event.editExt.text});
            return SDL_free(event.editExt.text);

        case SDL_FINGERDOWN:
            return TakeFinger(event.tfinger, Kind::FingerDown, width, height);
        case SDL_FINGERMOTION:
            return TakeFinger(event.tfinger, Kind::FingerMove, width, height);
        case SDL_FINGERUP:
            return TakeFinger(event.tfinger, Kind::FingerUp, width, height);

        case SDL_MOUSEBUTTONDOWN:
            return TakeMouseButton(event.button, Kind::MouseDown, width, height);
        case SDL_MOUSEBUTTONUP:
            return TakeMouseButton(event.button, Kind::MouseUp, width, height);
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                RawInput::Take({Kind::MouseMove, 0, MousePixels(event.motion.windowID, event.motion.x, event.motion.y, width, height)});
            return;
        case SDL_MOUSEWHEEL:
            return RawInput::Take({Kind::Wheel, 0, {event.wheel.preciseY, 0}});

        case SDL_CONTROLLERDEVICEADDED:
            SDL_GameControllerOpen(event.cdevice.which);
            return;
        case SDL_CONTROLLERBUTTONDOWN:
            return RawInput::Take({Kind::PadDown, event.cbutton.button});
        case SDL_CONTROLLERBUTTONUP:
            return RawInput::Take({Kind::PadUp, event.cbutton.button});
        case SDL_CONTROLLERAXISMOTION:
            return TakeAxis(SDL_GameControllerAxis(event.caxis.axis));
        case SDL_SENSORUPDATE:
            return TakeAcceleration(event.sensor);
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) RawInput::ReleaseEverything();
            return;
        case SDL_APP_WILLENTERBACKGROUND:
            return RawInput::ReleaseEverything();
    }
}
