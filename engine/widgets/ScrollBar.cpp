/*
 * Turns touches into a value and the value into the thumb's place. A press sets grabOffset, which
 * EachFrame subtracts from the finger's place while the press lasts; the thumb moves before
 * listeners hear of it.
 */
#include "engine/widgets/ScrollBar.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

SCENE_CLASS(ScrollBar, Component, axis, length, startValue, thumb, track, scrolled)

void ScrollBar::WhenWoken() {
    if (thumb) thumb->OnDown += {this, &ScrollBar::Grab};
    if (track) track->OnDown += {this, &ScrollBar::Jump};
    Place();
}

void ScrollBar::Value(float to) {
    to = to > 0 ? std::min(to, 1.f) : 0;  // also 0 for NaN
    // Ends the exchange with a list, which sets its bar again when OnScroll reaches it.
    if (to == Value()) return;
    value = to;
    Place();
    scrolled(this);
    OnScroll(this);
}

void ScrollBar::Place() {
    if (!thumb) return;
    Vec3& place = thumb->object.pose.position;
    if (axis == Axis::Vertical)
        place.y = -Value() * length;
    else
        place.x = Value() * length;
}

float ScrollBar::TouchAlong(const ClickableItem& item) const {
    const Vec3 touch = object.World().PointInside(item.TouchPoint());
    return axis == Axis::Vertical ? -touch.y : touch.x;
}

void ScrollBar::Grab() {
    // With length 200 and value 0.5, a finger at 110 gives 10; at 130 it then sets 0.6.
    grabOffset = TouchAlong(*thumb) - Value() * length;
}

void ScrollBar::EachFrame() {
    for (const auto& item : {thumb, track})
        if (item && item->IsPressed() && length > 0) Value((TouchAlong(*item) - grabOffset) / length);
}
