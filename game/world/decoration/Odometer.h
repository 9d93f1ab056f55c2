#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Writes into the text on its object how far the player has driven.
class Odometer : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<TextMesh> textMesh;
    int shownMetres = -1;
};
