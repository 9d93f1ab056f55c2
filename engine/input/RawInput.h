#pragma once

#include "engine/input/Key.h"
#include "engine/math/Vec.h"

#include <array>
#include <string>
#include <vector>

// A change reported by the window or by an input file. Positions are screen pixels from the lower left corner.
struct RawEvent {
    enum class Kind {
        KeyDown,
        KeyUp,
        Text,
        Composition,
        FingerDown,
        FingerMove,
        FingerUp,
        FingerLost,
        MouseDown,
        MouseMove,
        MouseUp,
        Wheel,
        PadDown,
        PadUp,
        PadAxis
    };
    Kind kind;
    int id = 0;     // key, finger, mouse button, pad button or axis
    Vec2 position;  // of a finger or the mouse; for the wheel and a pad's axis, x is the value
    std::string text;
};

struct Touch {
    enum class Phase { Began, Moved, Still, Ended, Cancelled };
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position, movement;
};

// A key or button: whether it is down, and whether that changed in this frame.
struct Press {
    bool held = false, pressed = false, released = false;
};

struct MouseState {
    Vec2 position, movement;
    float wheel = 0;
    std::array<Press, 3> buttons;  // left, middle, right
};

struct PadState {
    std::array<Press, 21> buttons;  // by their SDL_GameControllerButton
    std::array<float, 6> axes{};    // left x, left y (up is 1), right x, right y, left trigger, right trigger
};

// What keys, fingers, mouse and gamepad do, before actions give it a meaning. Everything here changes only between frames.
namespace RawInput {
Press KeyState(Key key);
bool Held(Key key);
bool Pressed(Key key);  // went down in this frame
std::vector<Key> HeldKeys();
const std::string& TypedText();     // in this frame; '\b' deletes the last character
const std::string& ComposedText();  // what an input method is still turning into Chinese, Japanese or Korean

const std::vector<Touch>& Touches();  // a touch is listed for one frame after it ended
const MouseState& Mouse();
const PadState& Pad();

// What clickable things listen to: all fingers, and the mouse as finger -1 while its left button is down or has just been released.
std::vector<Touch> Pointers();

extern bool mouseIsFinger;  // for trying touch controls on a desktop

// Called by the host program. A press and a release that arrive together are spread over two frames, so that nothing misses them.
void Take(RawEvent event);
void NextFrame();
void ReleaseEverything();  // when the program loses the keyboard or is paused

Vec3 Acceleration();  // of the device, in g; an upright screen feels (0, -1, 0)
void Acceleration(Vec3 felt);
}
