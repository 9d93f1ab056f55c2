#pragma once

#include "engine/sprites/ItemControl.h"
#include "engine/sprites/TextMesh.h"

// A line that the player writes.
class TextInput : public ItemControl {
public:
    Ref<TextMesh> label;
    Ref<SceneObject> emptyText;  // shown while nothing is written and it isn't being written
    int maxLength = 0;           // in characters; 0: any
    bool isPassword = false;
    float width = 0;  // what doesn't fit is cut off at the front; 0: everything fits

    Observed<std::string> text;      // its `changed` handlers may set it again
    Event<Ref<TextInput>> OnSubmit;  // Return

    bool Focused() const { return active == this; }
    void Focused(bool on);
    static Ref<TextInput> Active() { return active; }  // the one that is being written: show the screen keyboard

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void Show();

    static inline Ref<TextInput> active;
};
