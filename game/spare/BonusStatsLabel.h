#pragma once

#include <string>

#include "engine/objects/Component.h"

class TextMesh;

// Spare: a text that knows the line height in the font of the player's language.
class BonusStatsLabel : public Component {
public:
    Ref<TextMesh> lblBonusStats;

    void SetText(const std::string& text);
    float GetStringHeight() const { return textLineInterval; }
    void DefineTextLineInterval();
    void OnEnabled() { DefineTextLineInterval(); }

    void WhenWoken() override;

private:
    float textLineInterval = 0;
};
