/*
 * Turns the raw state of keyboard, mouse, gamepad and on-screen controls into the values of
 * actions. Update adds up the elements of the maps whose category is enabled, then stores an axis
 * and a button state under each action's name, where GetButton, GetButtonDown and GetAxis look
 * them up. The player changes its own copies of the maps and custom controllers, but keeps a
 * reference to the configuration, which must outlive it.
 */
#include "engine/input/InputPlayer.h"

#include "engine/device/Log.h"
#include "engine/math/Maths.h"

#include <algorithm>

InputPlayer::InputPlayer(int id, std::string name, const InputConfiguration& configuration)
    : id(id), name(std::move(name)), behaviors(configuration.behaviors), configuration(configuration) {
    // Update, ElementValue and IsActive read behaviors[0] without a check, so the list must not be
    // empty.
    if (behaviors.empty()) behaviors.emplace_back();
    for (const CustomController& controller : configuration.customControllers)
        customControllers.push_back(std::make_unique<CustomController>(controller));
    for (const MapCategory& category : configuration.categories)
        if (category.enabledAtStart) enabledCategories.insert(category.id);
    // Gives each action an entry, so that asking for it before the first Update yields 0 and no
    // warning.
    for (const InputAction& action : configuration.actions) states[action.name];
    for (const ControllerMap& map : configuration.maps) maps.push_back(std::make_unique<ControllerMap>(map));
}

// --- Actions

bool InputPlayer::GetButton(const std::string& action) const {
    return State(action).button.held;
}
bool InputPlayer::GetButtonDown(const std::string& action) const {
    return State(action).button.pressed;
}
float InputPlayer::GetAxis(const std::string& action) const {
    return State(action).axis;
}

const InputPlayer::ActionState& InputPlayer::State(const std::string& action) const {
    const auto found = states.find(action);
    if (found != states.end()) return found->second;

    // Static, because the caller gets a reference to it.
    static const ActionState nothing;
    static std::set<std::string> reported;
    if (reported.insert(action).second) Log::Warning("There is no input action '" + action + "'");
    return nothing;
}

Ref<CustomController> InputPlayer::GetCustomController(const std::string& tag) const {
    const auto found = std::ranges::find_if(customControllers, [&](const auto& each) { return each->tag == tag; });
    return found == customControllers.end() ? nullptr : found->get();
}

// --- Maps

void InputPlayer::SetMapsEnabled(bool on, const std::string& category) {
    // This changes just the set of ids. Update checks it for each map, so the switch takes effect
    // at the next Update.
    const auto found = std::ranges::find(configuration.categories, category, &MapCategory::name);
    if (found == configuration.categories.end()) return Log::Error("There is no input map category '" + category + "'");
    if (on)
        enabledCategories.insert(found->id);
    else
        enabledCategories.erase(found->id);
}

std::vector<Ref<ControllerMap>> InputPlayer::Maps() const {
    std::vector<Ref<ControllerMap>> all;
    for (const auto& map : maps) all.push_back(map.get());
    return all;
}

Ref<ControllerMap> InputPlayer::GetFirstMapInCategory(ControllerType controller, int categoryId) const {
    for (const auto& map : maps)
        if (map->controller == controller && map->categoryId == categoryId) return map.get();
    return {};
}

bool InputPlayer::AddMapFromXml(const std::string& text) {
    auto map = ControllerMap::FromXml(text);
    if (!map) return false;
    maps.push_back(std::move(map));
    return true;
}

void InputPlayer::AddEmptyMap(ControllerType controller, int categoryId, int layoutId) {
    auto map = std::make_unique<ControllerMap>();
    map->controller = controller;
    map->categoryId = categoryId;
    map->layoutId = layoutId;
    maps.push_back(std::move(map));
}

bool InputPlayer::IsUserAssignable(const ControllerMap& map) const {
    // A map whose category isn't in the configuration counts as assignable, so ClearMaps removes
    // it in either mode.
    const auto category = std::ranges::find(configuration.categories, map.categoryId, &MapCategory::id);
    return category == configuration.categories.end() || category->userAssignable;
}

void InputPlayer::ClearMaps(ControllerType controller, bool userAssignableOnly) {
    std::erase_if(maps, [&](const auto& map) { return map->controller == controller && (!userAssignableOnly || IsUserAssignable(*map)); });
}

void InputPlayer::LoadDefaultMaps(ControllerType controller) {
    // The copies below include maps that users can't assign, so those must go too, or they would
    // be there twice and push twice.
    ClearMaps(controller, /*userAssignableOnly=*/false);
    for (const ControllerMap& map : configuration.maps)
        if (map.controller == controller) maps.push_back(std::make_unique<ControllerMap>(map));
}

// --- Once a frame

float InputPlayer::ElementValue(const ControllerMap& map, const ActionElementMap& element) const {
    // An index of -1 turns into a huge number here, so the comparisons with a size below give 0
    // for it.
    const size_t place = size_t(element.element);
    const auto value = [&](const auto& presses) { return place < presses.size() && presses[place].held ? 1.f : 0.f; };
    switch (map.controller) {
        case ControllerType::Keyboard:
            return RawInput::Held(element.key);
        case ControllerType::Mouse: {
            const MouseState& mouse = RawInput::Mouse();
            if (!element.isAxis) return value(mouse.buttons);
            return place == 0 ? mouse.movement.x : place == 1 ? mouse.movement.y : mouse.wheel;
        }
        case ControllerType::Joystick: {
            if (!element.isAxis) return value(RawInput::Pad().buttons);
            // Subtracting the dead zone and rescaling avoids a jump at its edge. With a dead zone
            // of 0.1 and a sensitivity of 1, a stick at 0.1 gives 0, at 0.55 it gives 0.45 / 0.9 =
            // 0.5, and at 1 it gives 1.
            const float dead = behaviors[0].deadZone, axis = place < RawInput::Pad().axes.size() ? RawInput::Pad().axes[place] : 0;
            return std::abs(axis) <= dead ? 0 : (axis - Sign(axis) * dead) / (1 - dead) * behaviors[0].sensitivity;
        }
        case ControllerType::Custom: {
            if (customControllers.empty()) return 0;  // maps don't say which one they are for, so it is the first
            const auto& elements = element.isAxis ? customControllers[0]->axes : customControllers[0]->buttons;
            return place < elements.size() ? elements[place].value : 0;
        }
    }
    return 0;
}

void InputPlayer::Update() {
    // 1. Add up what all elements contribute to their actions. Opposite keys cancel each other.
    std::map<int, float> pushes;
    for (const auto& map : maps) {
        if (!enabledCategories.contains(map->categoryId)) continue;
        for (const ActionElementMap& element : map->elementMaps) {
            // Two reversals cancel out: an inverted element on the negative direction pushes
            // forwards.
            const bool backwards = element.inverted != (element.axisContribution == AxisContribution::Negative);
            pushes[element.actionId] += ElementValue(*map, element) * (backwards ? -1.f : 1.f);
        }
    }

    // 2. Work out the state of each action, and what changed since the last frame.
    for (const InputAction& action : configuration.actions) {
        ActionState& state = states[action.name];
        const auto push = pushes.find(action.id);
        // Clamped after adding up, so two keys one way and one the other give 1 + 1 - 1 = 1. An
        // action without any push, perhaps because its category was switched off, falls to 0 and
        // so releases its button.
        state.axis = push == pushes.end() ? 0 : Clamp(push->second, -1, 1);
        // Because of std::abs, an axis pushed far enough in its negative direction counts as held
        // too.
        const bool held = std::abs(state.axis) >= behaviors[0].buttonThreshold;
        // The right side is worked out before the assignment, so it still sees `held` of the last
        // frame. With a threshold of 0.5, values of 0.4, 0.7 and 0.8 in three frames set `pressed`
        // in the second one only.
        state.button = {.held = held, .pressed = held && !state.button.held, .released = !held && state.button.held};
    }
}

bool InputPlayer::IsActive(ControllerType controller) const {
    const auto held = [](const auto& presses) { return std::ranges::any_of(presses, &Press::held); };
    const auto moved = [](const CustomController::Element& element) { return element.value != 0; };
    switch (controller) {
        case ControllerType::Keyboard:
            return !RawInput::HeldKeys().empty();
        case ControllerType::Mouse:
            return held(RawInput::Mouse().buttons) || RawInput::Mouse().wheel != 0;
        case ControllerType::Joystick:
            // The dead zone keeps a stick that doesn't rest exactly at 0 from making the gamepad
            // active.
            return held(RawInput::Pad().buttons) ||
                   std::ranges::any_of(RawInput::Pad().axes, [&](float axis) { return std::abs(axis) > behaviors[0].deadZone; });
        case ControllerType::Custom:
            return std::ranges::any_of(customControllers, [&](const auto& each) {
                return std::ranges::any_of(each->axes, moved) || std::ranges::any_of(each->buttons, moved);
            });
    }
    return false;
}
