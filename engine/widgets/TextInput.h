#pragma once

#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ItemControl.h"

// A line that the player writes. A tap on its item begins, Return or a tap elsewhere ends.
class TextInput : public ItemControl {
public:
    Observed<std::string> text;  // its `changed` handlers may set it again
    Ref<TextMesh> label;
    Ref<SceneObject> emptyText;  // shown while nothing is written and nobody writes
    int maxLength = 0;           // in characters; 0: any
    bool isPassword = false;
    float width = 0;  // of what shows; the beginning of a longer text is left out. 0: all shows

    Event<Ref<TextInput>> OnSubmit;  // Return

    bool IsFocused() const { return active == this; }
    void IsFocused(bool on);
    static Ref<TextInput> Active() { return active; }  // the line that is being written; a phone shows its keyboard for it

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void Begin() { IsFocused(true); }
    void Type();
    void Write(std::string written);  // cut off at maxLength
    void Show();

    static inline Ref<TextInput> active;
    int focusedIn = -1;  // the frame in which the focus last came or went
};
