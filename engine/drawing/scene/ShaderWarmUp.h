#pragma once

#include "engine/objects/Component.h"

class Renderer;

// Marks a time in which the game only waits behind a curtain. A driver compiles a shader when something is first drawn with it,
// which may take a tenth of a second; so each such frame draws one of the usual surfaces, until all have been.
class ShaderWarmUp : public Component {
public:
    static void Step(Renderer& renderer);  // into a few pixels in the middle of the screen

    void WhenEnabled() override;
    void WhenDisabled() override;
};
