#pragma once

#include <optional>

#include "engine/data/Binding.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

// Something to touch: a button, the knob of a stick, the ground of a list. It is touched inside the BoxCollider2D on its
// object, without one on what its object draws. The topmost item gets the finger and keeps it until it lifts, wherever it goes.
//
// Off, with its collider off, or hidden it hears nothing, and a press ends. Handlers may change and destroy anything.
class ClickableItem : public Component {
public:
    Binding click, down, up;  // for scene data: `click=Hangar2D#ButtonClick`

    using ItemEvent = Event<Ref<ClickableItem>>;
    ItemEvent OnDown;       // IsPressed() is true already
    ItemEvent OnUp;         // the finger has lifted, anywhere, or the press was ended; IsPressed() is false already
    ItemEvent BeforeClick;  // then, if the finger lifted over the item and no list was swiped with it
    ItemEvent OnClick;      // then, after `click`, which may have hidden everything
    ItemEvent OnRelease;    // last, also after a press that was no click
    ItemEvent OnHoverOver, OnHoverOut;

    bool IsPressed() const { return pressed; }
    Vec2 TouchPosition() const { return touch; }  // of the finger that presses it, in screen pixels; later its last place
    Vec3 TouchPoint() const;                      // the touched place in the world

    std::optional<Rect> TouchArea() const;  // in its object's frame; none when it can't be touched
    bool IsAt(Vec3 point) const;            // would a finger there touch it, were nothing above it?

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class ItemTouches;
    void Press();
    void Release(bool clicked);

    bool pressed = false;
    Vec2 touch;
};
