#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class SceneRenderer;

// Scrolls one texture of a material without end: running lights, a conveyor belt.
class WKOffsetAnimation : public Component {
public:
    Vec2 offsetSpeed{5, 0};       // texture sizes a second
    Ref<SceneRenderer> renderer;  // if not set, the first on its object or below
    std::string textureName = "_Illumination";
    int materialId = 0;  // index among the renderer's materials

    void BeforeFirstFrame() override;
    void EachFrame() override;
};
