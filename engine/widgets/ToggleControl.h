#pragma once

#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ToggleButton.h"

// A tick box with a text beside it.
class ToggleControl : public ToggleButton {
public:
    Ref<TextMesh> descriptionText;  // spare: nothing reads it
};
