#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ActivatedUpDownButton;
class TextInput;

// Fields to fill in and the button that sends them. The first is ready to be written in when the form opens; Return leads from one to
// the next, and at last does what the button does. The button is off while a field is empty.
class InputForm : public Component {
public:
    std::vector<Ref<TextInput>> fields;
    Ref<ActivatedUpDownButton> button;

    void WhenWoken() override;
    void WhenEnabled() override;

private:
    bool IsFilledIn() const;
    void UpdateButton();
    void GoOn(Ref<TextInput> field);
};
