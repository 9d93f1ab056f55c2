#include "engine/widgets/ScrollableArea.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/widgets/ShownInterface.h"

SCENE_CLASS(ScrollableArea, Component, axis, size, anchor, startLength, contentContainer, backgroundItem, scrollBar, clips)

static constexpr float slowing = 4;          // gliding content loses 4 % of its speed in a hundredth of a second
static constexpr float slowestSpeed = 20;    // units per second
static constexpr float speedKept = 0.5f;     // fraction of the finger's speed at which the content glides on
static constexpr double longestRest = 0.15;  // seconds that a finger may rest before it lifts; after a longer rest the content stays

void ScrollableArea::WhenWoken() {
    if (scrollBar) scrollBar->OnScroll += {this, &ScrollableArea::FollowBar};
    Place();
}

void ScrollableArea::WhenEnabled() {
    ShownInterface::areas.push_back(this);
}

void ScrollableArea::WhenDisabled() {
    std::erase(ShownInterface::areas, this);
    swiped = false;
    speed = 0;
}

void ScrollableArea::Value(float to) {
    value = Scrolls() && to > 0 ? std::min(to, 1.f) : 0;  // also 0 for NaN
    speed = 0;
    Place();
}

void ScrollableArea::ContentLength(float length) {
    Lengths(length, VisibleLength());
}

void ScrollableArea::VisibleLength(float length) {
    Lengths(ContentLength(), length);
}

// The content stays where it is, as far as possible.
void ScrollableArea::Lengths(float content, float visible) {
    const float scrolled = value * (ContentLength() - VisibleLength());
    contentLength = content;
    (axis == Axis::Vertical ? size.y : size.x) = visible;
    Value(scrolled / (content - visible));  // which makes it 0 if the content fits, even after a division by 0
}

void ScrollableArea::MoveContent(float units) {
    if (Scrolls()) Value(value + units / (ContentLength() - VisibleLength()));
}

void ScrollableArea::Place() {
    if (contentContainer) {
        Vec3& place = contentContainer->pose.position;
        if (!contentStart) contentStart = place;
        const float scrolled = Scrolls() ? value * (ContentLength() - VisibleLength()) : 0;
        if (axis == Axis::Vertical)
            place.y = contentStart->y + scrolled;
        else
            place.x = contentStart->x - scrolled;
    }
    if (scrollBar) {
        scrollBar->object.Active(Scrolls());
        scrollBar->Value(value);
    }
}

float ScrollableArea::MeasureContentLength() const {
    if (!contentContainer) return 0;
    const Vec3 start = contentContainer->Position();
    float length = 0;
    for (const auto& drawn : contentContainer->GetBelow<FlatRenderer>()) {
        const Box bounds = drawn->Bounds();
        length = std::max(length, axis == Axis::Vertical ? start.y - bounds.min.y : bounds.max.x - start.x);
    }
    return length;
}

Rect ScrollableArea::Window() const {
    const Pose world = object.World();
    const Rect area = AreaAround(ShareOf(anchor), size * Vec2{world.scale.x, world.scale.y});
    return {world.position.x + area.x, world.position.y + area.y, area.width, area.height};
}

void ScrollableArea::Hold() {
    speed = 0;
    heldAt = Now::realTime;
}

void ScrollableArea::Drag(Vec2 movement) {
    const float along = axis == Axis::Vertical ? movement.y : -movement.x;
    if (along == 0) return;
    swiped = true;
    MoveContent(along);
    // A device that draws slowly reports the movement of several frames in one of them, so divide by the time since the last report.
    const double passed = Now::realTime - std::exchange(heldAt, Now::realTime);
    if (passed > 0) speed = speedKept * along / float(passed);
    OnScroll(this);
}

void ScrollableArea::EndDrag() {
    swiped = false;
    if (Now::realTime - heldAt > longestRest) speed = 0;
}

void ScrollableArea::EachFrame() {
    if (swiped || speed == 0) return;
    const float now = speed * std::exp(-slowing * Now::realFrameTime);
    MoveContent(now * Now::realFrameTime);
    speed = std::abs(now) < slowestSpeed || value == 0 || value == 1 ? 0 : now;
}
