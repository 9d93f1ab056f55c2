#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class FontData;
class TextMesh;

// Gives the text on its object the font for the player's language. Spare: no template has one.
class LocalizationFontAgent : public Component {
public:
    Ref<TextMesh> textMesh;

    void SetFontData(const Shared<FontData>& fontData);

    void WhenWoken() override;
    void WhenDestroyed() override;
};
