#pragma once

#include "engine/sprites/TextMesh.h"
#include "engine/sprites/ToggleButton.h"

// A tick box with a text beside it. The text may have an item of its own.
class ToggleControl : public ToggleButton {
public:
    Ref<TextMesh> descriptionText;
};
