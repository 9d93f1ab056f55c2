#pragma once

#include <optional>

#include "engine/sprites/Anchor.h"
#include "engine/widgets/ScrollBar.h"

// A window onto content that may be longer than it. Fingers can drag the content, starting on its items or between them. It is visible, and
// can be touched, only inside the window.
class ScrollableArea : public Component {
public:
    ::Axis axis = Axis::Vertical;
    Vec2 size{100, 100};                  // of the window
    ::Anchor anchor = Anchor::UpperLeft;  // the point of the window that lies at this object's position
    float startLength = 0;                // of the content
    Ref<SceneObject> contentContainer;    // moves; its first position is the one for value 0
    Ref<ClickableItem> backgroundItem;    // lies behind the content and drags it, too; none: any item behind the content does
    Ref<ScrollBar> scrollBar;             // hidden while nothing scrolls; may be missing
    bool clips = true;

    Event<Ref<ScrollableArea>> OnScroll;  // on every step of a drag, even if the value is already at its end

    float Value() const { return value; }  // 0 (top or left) to 1; exactly 0 and 1 at the ends
    void Value(float to);                  // the content moves at once
    float ContentLength() const { return contentLength.value_or(startLength); }
    void ContentLength(float length);  // content that fits into the window doesn't scroll, and its value is 0
    float VisibleLength() const { return axis == Axis::Vertical ? size.y : size.x; }
    void VisibleLength(float length);
    float MeasureContentLength() const;  // from the container's position to the end of what is drawn below it

    bool Scrolls() const { return ContentLength() > VisibleLength(); }
    void MoveContent(float units);  // towards its end; back if negative

    // True from the moment a drag counts until the touched item's handlers have run, so that they can tell a swipe from a tap.
    bool IsSwipeInProgress() const { return swiped; }

    Rect Window() const;  // in the world

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    friend class ItemTouches;
    void Hold();
    void Drag(Vec2 movement);  // in the world
    void EndDrag();

    void Lengths(float content, float visible);
    void Place();
    void FollowBar() { Value(scrollBar->Value()); }  // also called when Place moves the bar; it changes nothing then

    float value = 0;
    std::optional<float> contentLength;  // none until it is set
    std::optional<Vec3> contentStart;    // the container's position for value 0
    bool swiped = false;
    float speed = 0;    // of the content, in units per second; it glides on after a swipe
    double heldAt = 0;  // Now::realTime when a finger last touched or moved it
};
