#pragma once

#include <array>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class SceneRenderer;

// Spare: sends rings over a renderer whose material has the shader "Waves". Derived classes start them.
class WaveSurface : public Component {
public:
    struct Wave {
        Vec3 direction;   // from the middle to where it began
        float phase = 1;  // from 0 to 1; then it is over, and its slot is free
    };

    Ref<SceneRenderer> renderer;  // if not set, the one on this object

    void WhenWoken() override;

protected:
    void Advance(float phasesASecond);  // by one frame
    void Show();

    std::array<Wave, 5> array;  // the material's "_Array"
};
