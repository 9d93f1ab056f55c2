#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Cubemap;
class Shader;

// Lets the surfaces of one shader, on its object and below, mirror this scene's surroundings. A change of quality may bring other
// materials, so it does that again then.
class CubemapSwitcher : public Component {
public:
    Shared<Shader> patternShader;
    std::string cubemapPropertyKey = "_Cube";
    Shared<Cubemap> cubemap;

    void Switch();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Switch(); }
};
