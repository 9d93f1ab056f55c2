/*
 * Sets the emission rate of one particle system and the particle limit of another from
 * Weather::Facing(). Both amounts start at 0, so the first frame asks for no drops.
 */
#include "game/world/decoration/FXRainInTheCamera.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/math/Maths.h"
#include "game/world/decoration/Weather.h"

SCENE_CLASS(FXRainInTheCamera, Component, drops, drippingDrops, maxDrops, minDrops, maxDrippingDrops, minDrippingDrops)

// Each frame shows what the previous one computed, which makes no visible difference.
void FXRainInTheCamera::EachFrame() {
    drops->emissionRate = float(amountDrops);
    drippingDrops->limit = amountDrippingDrops;

    const float facing = Weather::Facing();
    amountDrops = minDrops + RoundToInt(float(maxDrops - minDrops) * facing);
    amountDrippingDrops = minDrippingDrops + RoundToInt(float(maxDrippingDrops - minDrippingDrops) * facing);
}
