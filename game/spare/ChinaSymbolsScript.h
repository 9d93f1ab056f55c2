#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class TextMesh;

// Spare: shows a text through another label, for fonts without Chinese characters. Our fonts have them, so it destroys its object when it
// wakes.
class ChinaSymbolsScript : public Component {
public:
    int maxChars = 14, orderInLayer = 0;
    Ref<TextMesh> originalTextMesh, chinaTextMesh;
    Colour color;  // for the hidden text

    void WhenWoken() override;
    void WhenEnabled() override;
    void BeforeFirstFrame() override { Mirror(); }
    void WhenDestroyed() override;

private:
    void Mirror();
};
