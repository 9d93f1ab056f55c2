#include "engine/widgets/ToggleButtonGroup.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"

SCENE_CLASS(ToggleButtonGroup, Component, buttons, startIndex, changed)

void ToggleButtonGroup::SelectedIndex(int index) {
    if (index == SelectedIndex()) return;
    if (index < 0 || index >= int(buttons.size()))
        return Log::Error(Describe() + " has " + std::to_string(buttons.size()) + " buttons, none with index " + std::to_string(index));
    selected = index;
    for (const auto& button : ShowSelected()) button->Tell();
    Tell();
}

void ToggleButtonGroup::Select(const Ref<ToggleButton>& button) {
    const auto found = std::ranges::find(buttons, button);
    if (found != buttons.end()) SelectedIndex(int(found - buttons.begin()));
}

std::vector<Ref<ToggleButton>> ToggleButtonGroup::ShowSelected() {
    std::vector<Ref<ToggleButton>> changedOnes;
    for (int i = 0; i < int(buttons.size()); ++i)
        if (buttons[i] && buttons[i]->Change(i == SelectedIndex())) changedOnes.push_back(buttons[i]);
    return changedOnes;
}

void ToggleButtonGroup::Buttons(std::vector<Ref<ToggleButton>> others) {
    for (const auto& button : buttons)
        if (button) button->group = {};
    buttons = std::move(others);
    for (const auto& button : buttons)
        if (button) button->group = this;

    const int wanted = SelectedIndex();
    if (!buttons.empty()) selected = std::clamp(wanted, 0, int(buttons.size()) - 1);
    ShowSelected();  // without events, because no toggle was pressed
    if (SelectedIndex() != wanted) Tell();
}

void ToggleButtonGroup::Tell() {
    changed(this);
    OnChange(this);
}

void ToggleButtonGroup::AddButton(Ref<ToggleButton> button) {
    auto all = buttons;
    all.push_back(std::move(button));
    Buttons(std::move(all));
}
