#include "engine/drawing/scene/Atmosphere.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Material.h"

SCENE_CLASS(Atmosphere, Component, above, below, ambient, hasGround, horizon, zenith, fogDensity, fogStart, mostFog, sky)

void Atmosphere::WhenDisabled() {
    if (Current == Ref<Atmosphere>(this)) Current = {};
}
