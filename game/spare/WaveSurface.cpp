/*
 * Keeps the waves' progress and sends it to the material. Derived classes fill the slots, then
 * call Advance and Show.
 */
#include "game/spare/WaveSurface.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/objects/Now.h"

SCENE_CLASS(WaveSurface, Component, renderer)

void WaveSurface::WhenWoken() {
    if (!renderer) renderer = object.Get<SceneRenderer>();
}

void WaveSurface::Advance(float phasesASecond) {
    // The limit holds a finished wave at exactly 1.
    for (Wave& wave : array) wave.phase = std::min(wave.phase + phasesASecond * Now::frameTime, 1.f);
}

void WaveSurface::Show() {
    std::vector<Colour> vectors;
    // Finished waves are sent too, so the array always has five entries.
    for (const auto& [direction, phase] : array) vectors.push_back({direction.x, direction.y, direction.z, phase});
    renderer->OwnMaterial()->Vectors("_Array", std::move(vectors));
}
