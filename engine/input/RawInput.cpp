#include "engine/input/RawInput.h"

#include <algorithm>
#include <deque>

#include "engine/input/BackKey.h"

namespace RawInput {
bool mouseIsFinger = false;

namespace {
std::deque<RawEvent> waiting;
std::array<Press, keyCount> keys;
std::vector<Touch> touches;
MouseState mouse;
PadState pad;
std::string typedText, composedText;
Vec3 acceleration{0, -1, 0};

constexpr int leftButton = 0;  // of the mouse

// False if it has already changed in this frame. The new change must then wait for the next one.
bool Change(Press& press, bool down) {
    if (press.held == down) return true;
    if (press.pressed || press.released) return false;
    press = {.held = down, .pressed = down, .released = !down};
    return true;
}

template <size_t count>
bool Change(std::array<Press, count>& presses, int id, bool down) {
    return id < 0 || id >= int(count) || Change(presses[size_t(id)], down);
}

void MoveMouse(Vec2 position) {
    mouse.movement += position - mouse.position;
    mouse.position = position;
}

bool MouseButton(const RawEvent& event, bool down) {
    if (!Change(mouse.buttons, event.id, down)) return false;
    MoveMouse(event.position);
    return true;
}

bool MouseMove(const RawEvent& event) {
    // If a button has just gone down or up, the move waits for the next frame, so that this one still shows where that happened.
    if (std::ranges::any_of(mouse.buttons, [](const Press& button) { return button.pressed || button.released; })) return false;
    MoveMouse(event.position);
    return true;
}

bool FingerDown(const RawEvent& event) {
    // The same finger may still be listed from its last touch.
    if (std::ranges::find(touches, event.id, &Touch::finger) != touches.end()) return false;
    touches.push_back({event.id, Touch::Phase::Began, event.position, {}});
    return true;
}

bool FingerMove(const RawEvent& event) {
    const auto touch = std::ranges::find(touches, event.id, &Touch::finger);
    if (touch == touches.end()) return true;
    if (touch->phase == Touch::Phase::Began) return false;  // this frame still shows where it began
    touch->phase = Touch::Phase::Moved;
    touch->movement += event.position - touch->position;
    touch->position = event.position;
    return true;
}

bool FingerUp(const RawEvent& event, Touch::Phase how) {
    const auto touch = std::ranges::find(touches, event.id, &Touch::finger);
    if (touch == touches.end()) return true;
    if (touch->phase == Touch::Phase::Began) return false;
    touch->phase = how;
    return true;
}

bool Apply(const RawEvent& event) {
    using Kind = RawEvent::Kind;
    switch (event.kind) {
        case Kind::KeyDown:
            if (!Change(keys, event.id, true)) return false;
            if (event.id == int(Key::Backspace)) typedText += '\b';  // also when the key repeats
            return true;
        case Kind::KeyUp:
            return Change(keys, event.id, false);
        case Kind::Composition:
            composedText = event.text;
            return true;
        case Kind::Text:
            composedText.clear();
            typedText += event.text;
            return true;
        case Kind::FingerDown:
            return FingerDown(event);
        case Kind::FingerMove:
            return FingerMove(event);
        case Kind::FingerUp:
            return FingerUp(event, Touch::Phase::Ended);
        case Kind::FingerLost:
            return FingerUp(event, Touch::Phase::Cancelled);
        case Kind::MouseDown:
            return MouseButton(event, true);
        case Kind::MouseUp:
            return MouseButton(event, false);
        case Kind::MouseMove:
            return MouseMove(event);
        case Kind::Wheel:
            mouse.wheel += event.position.x;
            return true;
        case Kind::PadDown:
            return Change(pad.buttons, event.id, true);
        case Kind::PadUp:
            return Change(pad.buttons, event.id, false);
        case Kind::PadAxis:
            if (event.id >= 0 && event.id < int(pad.axes.size())) pad.axes[size_t(event.id)] = event.position.x;
            return true;
    }
    return true;
}

// Turns the mouse's left button into a finger, to try touch controls on a desktop. Both have the number 0.
void BecomeFinger(RawEvent& event) {
    static bool down = false;
    const bool left = event.id == leftButton;
    if (event.kind == RawEvent::Kind::MouseDown && left) {
        event.kind = RawEvent::Kind::FingerDown;
        down = true;
    } else if (event.kind == RawEvent::Kind::MouseUp && left) {
        event.kind = RawEvent::Kind::FingerUp;
        down = false;
    } else if (event.kind == RawEvent::Kind::MouseMove && down) {
        event.kind = RawEvent::Kind::FingerMove;
        event.id = 0;
    }
}

void EndChanges(auto& presses) {
    for (Press& press : presses) press.pressed = press.released = false;
}
}

Press KeyState(Key key) {
    return int(key) > 0 && int(key) < keyCount ? keys[size_t(key)] : Press{};
}
bool Held(Key key) {
    return KeyState(key).held;
}
bool Pressed(Key key) {
    return KeyState(key).pressed;
}

std::vector<Key> HeldKeys() {
    std::vector<Key> held;
    for (int key = 1; key < keyCount; ++key)
        if (keys[size_t(key)].held) held.push_back(Key(key));
    return held;
}

const std::string& ComposedText() {
    return composedText;
}

const std::string& TypedText() {
    return typedText;
}
const std::vector<Touch>& Touches() {
    return touches;
}
const MouseState& Mouse() {
    return mouse;
}
const PadState& Pad() {
    return pad;
}
Vec3 Acceleration() {
    return acceleration;
}
void Acceleration(Vec3 felt) {
    acceleration = felt;
}

std::vector<Touch> Pointers() {
    std::vector<Touch> pointers = touches;
    const Press left = mouse.buttons[leftButton];
    if (!left.held && !left.released) return pointers;
    const Touch::Phase phase = left.pressed               ? Touch::Phase::Began
                               : left.released            ? Touch::Phase::Ended
                               : mouse.movement == Vec2{} ? Touch::Phase::Still
                                                          : Touch::Phase::Moved;
    pointers.push_back({-1, phase, mouse.position, mouse.movement});
    return pointers;
}

void Take(RawEvent event) {
    if (event.kind == RawEvent::Kind::KeyDown && event.id == int(Key::Escape) && BackKey::OfferPress())
        return;  // a system screen covers the game and took the key
    if (mouseIsFinger) BecomeFinger(event);
    waiting.push_back(std::move(event));
}

void NextFrame() {
    // 1. Clear what was new in the last frame.
    EndChanges(keys);
    EndChanges(mouse.buttons);
    EndChanges(pad.buttons);
    mouse.movement = {};
    mouse.wheel = 0;
    typedText.clear();
    std::erase_if(touches, [](const Touch& touch) { return touch.phase >= Touch::Phase::Ended; });
    for (Touch& touch : touches) {
        touch.phase = Touch::Phase::Still;
        touch.movement = {};
    }

    // 2. Apply the waiting changes in order, up to the first that must wait for the next frame.
    while (!waiting.empty() && Apply(waiting.front())) waiting.pop_front();
}

void ReleaseEverything() {
    waiting.clear();
    for (int key = 1; key < keyCount; ++key)
        if (keys[size_t(key)].held) waiting.push_back({RawEvent::Kind::KeyUp, key});
    for (int button = 0; button < int(mouse.buttons.size()); ++button)
        if (mouse.buttons[size_t(button)].held) waiting.push_back({RawEvent::Kind::MouseUp, button, mouse.position});
    for (int button = 0; button < int(pad.buttons.size()); ++button)
        if (pad.buttons[size_t(button)].held) waiting.push_back({RawEvent::Kind::PadUp, button});
    pad.axes = {};
    for (const Touch& touch : touches) waiting.push_back({RawEvent::Kind::FingerLost, touch.finger, touch.position});
}
}
