/*
 * Lists the component's scene fields; disabling it clears Current unless another atmosphere has
 * taken over.
 */
#include "engine/drawing/Atmosphere.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(Atmosphere, Component, above, below, ambient, horizon, zenith, fogDensity, fogStart, mostFog)

void Atmosphere::WhenDisabled() {
    if (Current == Ref<Atmosphere>(this)) Current = {};
}
