#pragma once

#include "engine/objects/Component.h"

class Renderer;

// While this is shown, the game only waits behind a curtain. Drivers compile a shader when something is first drawn with it, which may take
// a tenth of a second. So each of these frames draws one of the usual surfaces, until all have been drawn.
class ShaderWarmUp : public Component {
public:
    static void Step(Renderer& renderer);  // draws into a few pixels in the middle of the screen

    void WhenEnabled() override;
    void WhenDisabled() override;
};
