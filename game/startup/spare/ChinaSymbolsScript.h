#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class TextMesh;

// Shows a text through another label and hides the first one. Scenes of the time when fonts lacked Chinese letters carry it;
// it takes itself out of them when it wakes.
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
