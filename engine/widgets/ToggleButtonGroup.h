#pragma once

#include <optional>
#include <vector>

#include "engine/widgets/ToggleButton.h"

// Toggles of which exactly one is on: tabs, choices.
class ToggleButtonGroup : public Component {
public:
    std::vector<Ref<ToggleButton>> buttons;  // in order; change them with the operations below
    int startIndex = 0;
    Binding changed;  // for scene data, as OnChange is for code; `changed = {}` clears it

    Event<Ref<ToggleButtonGroup>> OnChange;  // after every real change, when the buttons already look different

    int SelectedIndex() const { return selected.value_or(startIndex); }
    void SelectedIndex(int index);  // an index without a button is logged

    void Buttons(std::vector<Ref<ToggleButton>> others);  // replaces the present ones; the index stays if possible

    void WhenWoken() override { Buttons(buttons); }

    // Spare: nothing calls these.
    void AddButton(Ref<ToggleButton> button);

private:
    friend class ToggleButton;
    void Select(const Ref<ToggleButton>& button);
    std::vector<Ref<ToggleButton>> ShowSelected();  // returns those that changed
    void Tell();

    std::optional<int> selected;  // none until there are buttons; startIndex counts until then
};
