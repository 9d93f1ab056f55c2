/*
 * Connects the fields' events to the button. A change of text runs UpdateButton, while submitting
 * a field runs GoOn, which moves the focus or clicks the button's item.
 */
#include "game/gui/buttons/InputForm.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/TextInput.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"

SCENE_CLASS(InputForm, Component, fields, button)

void InputForm::WhenWoken() {
    for (const auto& field : fields) {
        field->text.changed += {this, &InputForm::UpdateButton};
        field->OnSubmit += {this, &InputForm::GoOn};
    }
}

void InputForm::WhenEnabled() {
    UpdateButton();
    if (!fields.empty()) fields.front()->IsFocused(true);
}

bool InputForm::IsFilledIn() const {
    return std::ranges::none_of(fields, [](const auto& field) { return field->text->empty(); });
}

void InputForm::UpdateButton() {
    button->Activated(IsFilledIn());
}

void InputForm::GoOn(Ref<TextInput> field) {
    // The handler is added only to fields in this list, so the search succeeds and + 1 goes no
    // further than the end. Of two fields, the first leads to the second, and the second goes on
    // to the click.
    if (const auto next = std::ranges::find(fields, field) + 1; next != fields.end()) return (*next)->IsFocused(true);
    const auto item = button->object.Get<ClickableItem>();
    // The last field can be submitted while an earlier one is still empty.
    if (!IsFilledIn() || !item) return;
    item->click(item);  // the scene's own handler first, then those added in code
    item->OnClick(item);
}
