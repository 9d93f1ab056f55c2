#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class SceneRenderer;

// Shifts one picture of one material on and on: running lights, a conveyor.
class WKOffsetAnimation : public Component {
public:
    Vec2 offsetSpeed{5, 0};       // sizes of the picture a second
    Ref<SceneRenderer> renderer;  // none: the first on its object or below
    std::string textureName = "_Illumination";
    int materialId = 0;  // among the renderer's materials

    void BeforeFirstFrame() override;
    void EachFrame() override;
};
