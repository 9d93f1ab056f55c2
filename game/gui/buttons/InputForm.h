#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ActivatedUpDownButton;
class TextInput;

// Text fields and the button that submits them. The first field has the focus when the form opens. Return leads to the next field, and in
// the last one it presses the button. The button is disabled while any field is empty.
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
