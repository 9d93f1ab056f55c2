#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Cubemap;
class Shader;

// Makes the surfaces with one shader, on its object and below, reflect this scene's surroundings. Repeated after each change of quality,
// which may bring other materials.
class CubemapSwitcher : public Component {
public:
    Shared<Shader> patternShader;
    std::string cubemapPropertyKey = "_Cube";
    Shared<Cubemap> cubemap;

    void Switch();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Switch(); }
};
