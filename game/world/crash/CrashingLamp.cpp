/*
 * Fades the particle system's tint by a curve that starts when the component is enabled. Only
 * alpha changes.
 */
#include "game/world/crash/CrashingLamp.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/objects/Now.h"

SCENE_CLASS(CrashingLamp, Component, alphaCurve)

void CrashingLamp::WhenEnabled() {
    particleSystem = object.Get<ParticleSystem>();
    sourceColor = particleSystem->OwnMaterial()->Colour(COLOR_PROPERTY_KEY);
    startTime = Now::time;
}

void CrashingLamp::EachFrame() {
    // Starts from the remembered alpha, so the factors don't pile up from frame to frame: 0.8 at a
    // curve value of 0.5 gives 0.4.
    const float alpha = sourceColor.a * alphaCurve.At(float(Now::time - startTime));
    particleSystem->OwnMaterial()->Colour(COLOR_PROPERTY_KEY, sourceColor.WithAlpha(alpha));
}
