#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Shows how far the player has driven, in the text on its object.
class Odometer : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<TextMesh> textMesh;
    int shownMetres = -1;
};
