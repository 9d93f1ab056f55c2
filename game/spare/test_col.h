#pragma once

#include "engine/objects/SceneObject.h"
#include "game/spare/WaveSurface.h"

// Spare: a wave for each of the first five things that bump into it.
class test_col : public WaveSurface {
public:
    Ref<SceneObject> target;  // the middle of the waves; if not set, this object

    void EachFrame() override;
    void WhenContactBegins(const Contact& contact) override;

private:
    size_t count = 0;
};
