#pragma once

#include <optional>

#include "engine/data/Binding.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// Something to touch: a button, the knob of a joystick, the background of a list. It is touched inside the BoxCollider2D on its object or,
// without one, on whatever its object draws. The topmost item gets the finger and keeps it until it lifts, wherever it moves.
//
// An item gets no touches while it is hidden or disabled, or its collider is disabled. That also ends a press. Handlers may change and
// destroy anything.
class ClickableItem : public Component {
public:
    Binding click, down, up;  // for scene data: `click=Hangar2D#ButtonClick`

    using ItemEvent = Event<Ref<ClickableItem>>;
    ItemEvent OnDown;       // IsPressed() is already true
    ItemEvent OnUp;         // the finger has lifted anywhere, or the press was ended; IsPressed() is already false
    ItemEvent BeforeClick;  // then, if the finger lifted over the item and no list was swiped with it
    ItemEvent OnClick;      // then, after `click`, which may have hidden everything
    ItemEvent OnRelease;    // last, even if the press wasn't a click
    ItemEvent OnHoverOver, OnHoverOut;

    bool IsPressed() const { return pressed; }
    Vec2 TouchPosition() const { return touch; }  // where the finger that presses it is, or last was, in screen pixels
    Vec3 TouchPoint() const;                      // the same place in the world

    std::optional<Rect> TouchArea() const;  // in object coordinates; none if it can't be touched
    bool IsAt(Vec3 point) const;            // whether a finger there would touch it if nothing lay above it

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class ItemTouches;
    void Press();
    void Release(bool clicked);

    bool pressed = false;
    Vec2 touch;
};
