#pragma once

#include "engine/sprites/Anchor.h"
#include "engine/sprites/ScrollBar.h"

// A window onto content that is longer than it. Fingers drag it, beginning on its items or between them.
// Content is seen and touched only inside the window.
class ScrollableArea : public Component {
public:
    Axis axis = Axis::Vertical;
    Vec2 size{100, 100};                  // of the window
    ::Anchor anchor = Anchor::UpperLeft;  // where in the window its object stands, and where content begins
    float startLength = 0;                // of the content
    Ref<SceneObject> contentContainer;    // moves; its place at the start is that for value 0
    Ref<ClickableItem> backgroundItem;    // for its press and release; may be missing
    Ref<ScrollBar> scrollBar;             // may be missing; shown only while there is something to scroll
    bool clips = true;

    Event<Ref<ScrollableArea>> OnScroll;  // every step of a drag, even when the value is at its end already

    float Value() const { return value; }  // 0 (top or left) to 1, exactly these at the ends
    void Value(float to);                  // the content moves at once
    float ContentLength() const { return contentLength; }
    void ContentLength(float length);  // what fits into the window doesn't scroll, its value is 0
    float VisibleLength() const { return axis == Axis::Vertical ? size.y : size.x; }
    void VisibleLength(float length);
    float MeasureContentLength() const;  // from the content's beginning to the end of what is drawn there

    // True from the moment that a drag counts until after the click that its end would have been.
    bool IsSwipeInProgress() const { return swiped; }

    Rect Window() const;  // in the world

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    friend class ItemTouches;
    void Drag(Vec2 movement);  // in the world
    void EndDrag();
    void Place();
    void BarMoved();

    float value = 0, contentLength = 0;
    bool swiped = false;
    float speed = 0;  // of the value, per second; it runs on after a swipe
    Vec3 start;
};
