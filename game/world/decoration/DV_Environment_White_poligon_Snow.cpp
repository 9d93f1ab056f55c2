/*
 * Resizes the box of the particle system each frame, blending from minScale to maxScale by
 * Weather::Facing(). A facing of 0 gives minScale, 0.5 the size halfway and 1 maxScale.
 */
#include "game/world/decoration/DV_Environment_White_poligon_Snow.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/math/Maths.h"
#include "game/world/decoration/Weather.h"

SCENE_CLASS(DV_Environment_White_poligon_Snow, Component, maxScale, minScale)

void DV_Environment_White_poligon_Snow::BeforeFirstFrame() {
    particleSystem = object.Get<ParticleSystem>();
    particleSystem->shape = ParticleSystem::Shape::Box;
}

void DV_Environment_White_poligon_Snow::EachFrame() {
    particleSystem->boxSize = Lerp(minScale, maxScale, Weather::Facing());
}
