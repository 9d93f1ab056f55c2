#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Cubemap;
class Shader;

// Lets the surfaces of one shader, on its object and below, mirror this scene's surroundings; again when a change of quality has
// brought other materials.
class CubemapSwitcher : public Component {
public:
    Shared<Shader> patternShader;
    std::string cubemapPropertyKey = "_Cube";
    Shared<Cubemap> cubemap;

    void Switch();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Switch(); }
};
