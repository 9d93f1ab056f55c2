#include "engine/widgets/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Utf8.h"
#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"

SCENE_CLASS(TextInput, ItemControl, text, label, emptyText, maxLength, isPassword, width)

void TextInput::WhenWoken() {
    ItemControl::WhenWoken();
    if (item) item->OnClick += {this, &TextInput::Begin};
    text.changed += {this, &TextInput::Show};
    Show();
}

void TextInput::WhenDisabled() {
    IsFocused(false);
}

void TextInput::IsFocused(bool on) {
    if (on == IsFocused()) return;
    const Ref<TextInput> before = active;
    active = on ? this : nullptr;
    focusedIn = Now::frame;
    if (!on) Write(*text + RawInput::ComposedText());  // to the player, text that is being composed looks written
    if (before) before->Show();
    Show();
}

void TextInput::Write(std::string written) {
    text = maxLength > 0 ? FirstCharacters(written, maxLength) : std::move(written);
}

void TextInput::EachFrame() {
    // The Return key that moved the focus here from another field must not end this one's input, too.
    if (!IsFocused() || focusedIn == Now::frame) return;
    Type();  // first, because some input methods deliver their last syllable only on a click
    for (const Touch& touch : RawInput::Pointers())
        if (touch.phase == Touch::Phase::Began && !(item && item->IsPressed())) return IsFocused(false);
    Show();  // the cursor blinks
}

void TextInput::Type() {
    // In the order in which the keys were pressed. The keyboard itself repeats a key that is held.
    std::string written = text;
    for (std::string_view typed = RawInput::TypedText(); !typed.empty();) {
        const char32_t character = TakeCharacter(typed);
        const int length = CharacterCount(written);
        if (character == '\b')
            written = FirstCharacters(written, std::max(length - 1, 0));
        else if (maxLength <= 0 || length < maxLength)
            AppendCharacter(written, character);
    }
    Write(std::move(written));

    if (!RawInput::ComposedText().empty()) return;  // Return belongs to the input method
    if (!RawInput::Pressed(Key::Return) && !RawInput::Pressed(Key::KeypadEnter)) return;
    IsFocused(false);
    OnSubmit(this);
}

void TextInput::Show() {
    if (emptyText) emptyText->Active(text->empty() && !IsFocused());
    if (!label) return;
    std::string shown = isPassword ? std::string(size_t(CharacterCount(*text)), '*') : *text;
    if (IsFocused() && !isPassword) shown += RawInput::ComposedText();
    while (width > 0 && label->EstimatedBounds(shown).width > width) shown.erase(0, FirstCharacters(shown, 1).size());
    if (IsFocused() && std::fmod(Now::realTime, 1.0) < 0.5) shown += "|";
    label->text = shown;
}
