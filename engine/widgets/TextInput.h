#pragma once

#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ItemControl.h"

// A text field of one line. A tap on its item starts the input; Return or a tap elsewhere ends it.
class TextInput : public ItemControl {
public:
    Observed<std::string> text;  // its `changed` handlers may set it again
    Ref<TextMesh> label;
    Ref<SceneObject> emptyText;  // shown while the field is empty and has no focus
    int maxLength = 0;           // in characters; 0: unlimited
    bool isPassword = false;
    float width = 0;  // of the visible part; a longer text loses its beginning. 0: all is visible

    Event<Ref<TextInput>> OnSubmit;  // Return

    bool IsFocused() const { return active == this; }
    void IsFocused(bool on);
    static Ref<TextInput> Active() { return active; }  // the one with the focus, for which a phone shows its keyboard

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void Begin() { IsFocused(true); }
    void Type();
    void Write(std::string written);  // cut off at maxLength
    void Show();

    static inline Ref<TextInput> active;
    int focusedIn = -1;  // the frame in which it last got or lost the focus
};
