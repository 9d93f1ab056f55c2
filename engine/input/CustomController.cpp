#include "engine/input/CustomController.h"

#include "engine/device/Log.h"

#include <algorithm>

void CustomController::SetAxisValue(const std::string& name, float value) {
    const auto axis = std::ranges::find(axes, name, &Element::name);
    if (axis == axes.end()) return Missing("axis '" + name + "'");
    axis->value = value;
}

void CustomController::SetButtonValue(const std::string& name, bool pressed) {
    const auto button = std::ranges::find(buttons, name, &Element::name);
    if (button == buttons.end()) return Missing("button '" + name + "'");
    button->value = pressed;
}

void CustomController::SetButtonValue(int index, bool pressed) {
    if (index < 0 || index >= int(buttons.size())) return Missing("button number " + std::to_string(index));
    buttons[size_t(index)].value = pressed;
}

void CustomController::SetButtonValueById(int elementId, bool pressed) {
    const auto button = std::ranges::find(buttons, elementId, &Element::id);
    if (button == buttons.end()) return Missing("button with id " + std::to_string(elementId));
    button->value = pressed;
}

// Controls write every frame, so each missing element is reported only once.
void CustomController::Missing(const std::string& element) {
    if (std::ranges::find(reported, element) != reported.end()) return;
    reported.push_back(element);
    Log::Warning("Controller '" + tag + "' has no " + element);
}
