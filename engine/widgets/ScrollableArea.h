#pragma once

#include <optional>

#include "engine/sprites/Anchor.h"
#include "engine/widgets/ScrollBar.h"

// A window onto content that is longer than it. Fingers drag it, beginning on its items or between them.
// Content is seen and touched only inside the window.
class ScrollableArea : public Component {
public:
    ::Axis axis = Axis::Vertical;
    Vec2 size{100, 100};                  // of the window
    ::Anchor anchor = Anchor::UpperLeft;  // the point of the window at which this object stands
    float startLength = 0;                // of the content
    Ref<SceneObject> contentContainer;    // moves; where it stands at first is its place for value 0
    Ref<ClickableItem> backgroundItem;    // lies behind the content, which can be dragged by it, too; none: by any item behind it
    Ref<ScrollBar> scrollBar;             // hidden while nothing scrolls; may be missing
    bool clips = true;

    Event<Ref<ScrollableArea>> OnScroll;  // every step of a drag, even when the value is at its end already

    float Value() const { return value; }  // 0 (top or left) to 1, exactly these at the ends
    void Value(float to);                  // the content moves at once
    float ContentLength() const { return contentLength.value_or(startLength); }
    void ContentLength(float length);  // what fits into the window doesn't scroll, its value is 0
    float VisibleLength() const { return axis == Axis::Vertical ? size.y : size.x; }
    void VisibleLength(float length);
    float MeasureContentLength() const;  // from the container's place to the end of what is drawn below it

    bool Scrolls() const { return ContentLength() > VisibleLength(); }
    void MoveContent(float units);  // on towards its end; back when negative

    // True from the moment when a drag counts until after the click that its end would have been.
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
    void FollowBar() { Value(scrollBar->Value()); }  // also after Place has moved the bar: then nothing changes any more

    float value = 0;
    std::optional<float> contentLength;  // none until somebody sets it
    std::optional<Vec3> contentStart;    // the container's place for value 0
    bool swiped = false;
    float speed = 0;    // of the content, units a second; it runs on after a swipe
    double heldAt = 0;  // Now::realTime when a finger last touched or moved it
};
