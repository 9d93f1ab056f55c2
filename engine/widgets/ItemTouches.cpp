#include "engine/widgets/ItemTouches.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ShownInterface.h"
#include "engine/widgets/Widgets.h"

bool Widgets::inputOn = true;
bool Widgets::multiTouch = true;

static constexpr float dragThreshold = 30;  // units that a finger may slip and still tap
static constexpr float wheelStep = 120;     // units of content

static ItemTouches touches;

// A camera that wakes input shows a sheet that covers all other items, so none of them is touched by mistake.
void Widgets::TakeInput() {
    const auto wakesInput = [](const InterfaceCamera* camera) { return camera->wakesInput && camera->IsShowing(); };
    if (inputOn || std::ranges::any_of(ShownInterface::cameras, wakesInput))
        touches.Take();
    else
        touches.EndAll();
}

void Widgets::TakeRestingFinger(ClickableItem& item) {
    touches.TakeResting(item);
}

// An item is as high as the topmost thing that is drawn for it, not counting other items on it. A collider's z lifts it further.
static std::tuple<int, int, int> HeightOf(const ClickableItem& item, const InterfaceCamera& camera) {
    int order = 0;
    bool first = true;
    for (const auto& drawn : item.object.GetBelow<FlatRenderer>()) {
        if (drawn->object.GetAbove<ClickableItem>().Pointer() != &item) continue;
        order = first ? drawn->sortingOrder : std::max(order, drawn->sortingOrder);
        first = false;
    }
    const auto collider = item.object.Get<BoxCollider2D>();
    return {camera.order, order + (collider ? int(collider->centre.z) : 0), item.object.TreeOrder()};
}

static Ref<ClickableItem> TopmostAt(Vec2 point) {
    ClickableItem* topmost = nullptr;
    std::tuple<int, int, int> height;
    const SeenBranches branches;
    for (ClickableItem* item : ShownInterface::items) {
        if (!item->IsAt({point.x, point.y, 0})) continue;
        const InterfaceCamera* camera = ShownInterface::CameraOf(item->object);
        const Seen seen = branches.Of(item->object);
        if (!camera || (seen.window && !seen.window->Contains(point))) continue;
        const auto itsHeight = HeightOf(*item, *camera);
        if (topmost && itsHeight < height) continue;
        topmost = item;
        height = itsHeight;
    }
    return topmost;
}

static struct {
    Ref<ClickableItem> item;
    Vec2 point;  // in the world
    double time = -INFINITY;
    bool switchedItOff = false;  // the click disabled the item, as a purchase does until its answer comes
    double changed = -INFINITY;  // when the item was last disabled for that, or got another meaning
} lastClick;

static bool IsVisibleButDisabled(const Ref<ClickableItem>& item) {
    return item && item->object.Shown() && !item->TouchArea();
}

void Widgets::IgnoreSecondClick() {
    lastClick.changed = Now::realTime;
}

// The second click of a double click is meant for what the first one hit. It must not press another item that has taken its place, nor the
// same one if it has just been enabled again or means something else now: that would buy a second time.
static bool IsMeantForLast(Vec2 point, const Ref<ClickableItem>& item) {
    constexpr double longestDoubleClick = 0.7;  // seconds
    const bool isSame = item == lastClick.item;
    const double since = isSame ? lastClick.changed : lastClick.time;
    return Now::realTime < since + longestDoubleClick && Distance(point, lastClick.point) < dragThreshold &&
           (isSame || TopmostAt(lastClick.point) != lastClick.item);
}

static std::optional<Vec2> Middle(const ClickableItem& item) {
    const auto area = item.TouchArea();
    if (!area) return {};
    const Vec3 centre = item.object.World().Point({area->Centre().x, area->Centre().y, 0});
    return Vec2{centre.x, centre.y};
}

// The item's middle, in pixels, unless something else lies on top there.
static std::optional<Vec2> WhereToTouch(const ClickableItem& item) {
    const auto middle = Middle(item);
    const auto touched = middle ? TopmostAt(*middle) : nullptr;
    if (!touched || !item.object.Holds(touched->object) || IsMeantForLast(*middle, touched)) return {};
    return Widgets::ToScreen(*middle);
}

static bool IsCalled(const ClickableItem& item, const std::string& name) {
    return ("/" + item.object.Path()).ends_with("/" + name);
}

std::optional<Vec2> Widgets::FindItem(const std::string& name) {
    for (const ClickableItem* item : ShownInterface::items) {
        if (!IsCalled(*item, name)) continue;
        if (const auto place = WhereToTouch(*item)) return place;
    }
    return {};
}

std::string Widgets::WhyNotFound(const std::string& name) {
    const auto item = std::ranges::find_if(ShownInterface::items, [&](const ClickableItem* one) { return IsCalled(*one, name); });
    if (item == ShownInterface::items.end()) return "nothing to touch is shown that is called " + name;
    const auto middle = Middle(**item);
    if (!middle) return name + " is shown, but switched off";
    const auto window = SeenBranches().Of((*item)->object).window;
    if (window && !window->Contains(*middle)) return name + " lies outside its list's view: drag the list first";
    const auto touched = TopmostAt(*middle);
    if (touched.Pointer() == *item) return name + " has just taken the place of what was clicked";
    return name + " is shown, but " + (touched ? touched->object.Path() + " lies on top of it" : "no camera sees it");
}

// Whether a finger on the item can drag the list in front of it. It can if the item is the list's background or, if the list names none, if
// the item is anywhere below the list, as a window's shade is.
static bool IsBackground(const ClickableItem& item, const ScrollableArea& area) {
    if (area.backgroundItem) return &item == area.backgroundItem.Pointer();
    const InterfaceCamera *ofItem = ShownInterface::CameraOf(item.object), *ofArea = ShownInterface::CameraOf(area.object);
    return ofItem && ofArea && HeightOf(item, *ofItem) < std::tuple(ofArea->order, /*sortingOrder=*/0, area.object.TreeOrder());
}

std::multimap<std::string, Vec2> Widgets::TouchableItems() {
    std::multimap<std::string, Vec2> items;
    for (const ClickableItem* item : ShownInterface::items)
        if (const auto place = WhereToTouch(*item)) items.emplace(item->object.Path(), *place);
    return items;
}

// The lists that a finger can drag from this point. `item` is what it touches there, if anything.
static std::vector<Ref<ScrollableArea>> AreasAt(Vec2 point, const Ref<ClickableItem>& item) {
    std::vector<Ref<ScrollableArea>> found;
    for (ScrollableArea* area : ShownInterface::areas) {
        if (!area->Window().Contains(point)) continue;
        if (!item || (area->contentContainer && area->contentContainer->Holds(item->object)) || IsBackground(*item, *area))
            found.push_back(area);
    }
    std::ranges::sort(found, std::greater{}, [](const auto& area) { return area->object.TreeOrder(); });
    return found;
}

void ItemTouches::Take() {
    // 1. Release items that were disabled or hidden, or whose collider was disabled.
    for (Finger& finger : fingers)
        if (finger.item && finger.item->IsPressed() && !finger.item->TouchArea()) finger.item->Release(/*clicked=*/false);
    if (lastClick.switchedItOff && IsVisibleButDisabled(lastClick.item)) lastClick.changed = Now::realTime;

    // 2. What the fingers did since the last frame.
    for (const Touch& touch : RawInput::Pointers()) {
        const auto finger = std::ranges::find(fingers, touch.finger, &Finger::id);
        const bool over = touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled;
        if (touch.phase == Touch::Phase::Began) {
            Begin(touch);
        } else if (finger != fingers.end() && over) {
            const Finger lifted = *finger;
            fingers.erase(finger);  // first, because the handlers of its click may change the list
            End(lifted, touch);
        } else if (finger != fingers.end()) {
            Move(*finger, touch);
        }
    }

    // 3. What the mouse does without a button.
    Hover();
    Wheel();
}

void ItemTouches::TakeResting(const ClickableItem& item) {
    for (const Touch& touch : RawInput::Pointers()) {
        const auto finger = std::ranges::find(fingers, touch.finger, &Finger::id);
        const bool isBusy = finger != fingers.end() && (finger->dragged || (finger->item && finger->item->IsPressed()));
        const bool lies = touch.phase == Touch::Phase::Moved || touch.phase == Touch::Phase::Still;
        if (lies && !isBusy && TopmostAt(Widgets::FromScreen(touch.position)) == &item) return Begin(touch);
    }
}

void ItemTouches::EndAll() {
    for (const Finger& finger : std::exchange(fingers, {}))
        End(finger, {finger.id, Touch::Phase::Cancelled, Widgets::ToScreen(finger.last), {}});
}

void ItemTouches::Begin(const Touch& touch) {
    std::erase_if(fingers, [&](const Finger& finger) { return finger.id == touch.finger; });
    if (!Widgets::multiTouch && !fingers.empty()) return;
    const Vec2 point = Widgets::FromScreen(touch.position);
    Ref<ClickableItem> item = TopmostAt(point);
    if (item && IsMeantForLast(point, item)) return;
    fingers.push_back({touch.finger, item, AreasAt(point, item), {}, point, point});
    for (const auto& area : fingers.back().areas) area->Hold();  // a list that is still gliding stops

    if (!item) return;
    if (item->IsPressed()) {  // another finger has it
        fingers.back().item = {};
        return;
    }
    item->touch = touch.position;
    item->Press();
}

void ItemTouches::Move(Finger& finger, const Touch& touch) {
    const Vec2 point = Widgets::FromScreen(touch.position), movement = point - finger.last, way = point - finger.start;
    finger.last = point;
    if (finger.item && finger.item->IsPressed()) finger.item->touch = touch.position;

    // The finger drags the innermost list that scrolls in its direction.
    for (const auto& area : finger.areas) {
        if (finger.dragged || !area || !area->Scrolls()) continue;
        const float along = std::abs(area->axis == Axis::Vertical ? way.y : way.x),
                    across = std::abs(area->axis == Axis::Vertical ? way.x : way.y);
        if (along > dragThreshold && along > across) finger.dragged = area;
    }
    if (finger.dragged && movement != Vec2{}) finger.dragged->Drag(movement);
}

void ItemTouches::End(Finger finger, const Touch& touch) {
    Move(finger, touch);
    if (finger.item) {
        const Vec2 point = Widgets::FromScreen(touch.position);
        const bool clicked = touch.phase == Touch::Phase::Ended && !finger.dragged && finger.item->IsAt({point.x, point.y, 0});
        if (clicked) lastClick = {finger.item, point, Now::realTime};
        finger.item->Release(clicked);
        if (clicked) lastClick.switchedItOff = IsVisibleButDisabled(lastClick.item);
    }
    if (finger.dragged) finger.dragged->EndDrag();  // after the click, whose handlers may ask IsSwipeInProgress
}

void ItemTouches::Hover() {
    // A finger hovers only while it presses; a mouse always does, once it has moved.
    const auto pointers = RawInput::Pointers();
    const MouseState& mouse = RawInput::Mouse();
    hasMouse |= pointers.empty() && mouse.movement != Vec2{};
    Ref<ClickableItem> now;
    if (!pointers.empty() && pointers.front().phase != Touch::Phase::Ended)
        now = TopmostAt(Widgets::FromScreen(pointers.front().position));
    else if (hasMouse)
        now = TopmostAt(Widgets::FromScreen(mouse.position));
    if (now == hovered) return;

    const Ref<ClickableItem> left = std::exchange(hovered, now);
    if (left) left->OnHoverOut(left);
    if (now) now->OnHoverOver(now);
}

void ItemTouches::Wheel() {
    const MouseState& mouse = RawInput::Mouse();
    if (mouse.wheel == 0) return;
    const Vec2 point = Widgets::FromScreen(mouse.position);
    for (const auto& area : AreasAt(point, TopmostAt(point)))
        if (area->Scrolls()) return area->MoveContent(-mouse.wheel * wheelStep);
}
