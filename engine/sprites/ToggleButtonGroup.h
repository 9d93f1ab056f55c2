#pragma once

#include <vector>

#include "engine/sprites/ToggleButton.h"

// Toggles of which exactly one is on: tabs, choices.
class ToggleButtonGroup : public Component {
public:
    std::vector<Ref<ToggleButton>> buttons;  // in order; change them with the operations below
    int startIndex = 0;
    Binding changed;  // beside the event; `changed = {}` clears it

    Event<Ref<ToggleButtonGroup>> OnChange;  // after every real change, when the looks have switched

    int SelectedIndex() const { return selected; }
    void SelectedIndex(int index);  // an index without a button is logged
    Ref<ToggleButton> Selected() const;

    void Buttons(std::vector<Ref<ToggleButton>> others);  // in place of the present ones; the index stays where it can
    void AddButton(Ref<ToggleButton> button);

    void WhenWoken() override;

private:
    friend class ToggleButton;
    void Take();
    void Show();

    int selected = 0;
};
