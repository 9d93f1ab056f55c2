#include "game/world/decoration/FXRainInTheCamera.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/math/Maths.h"
#include "game/world/decoration/Weather.h"

SCENE_CLASS(FXRainInTheCamera, Component, drops, drippingDrops, maxDrops, minDrops, maxDrippingDrops, minDrippingDrops)

// Each frame shows what the previous one computed, which makes no visible difference.
void FXRainInTheCamera::EachFrame() {
    drops->emissionRate = static_cast<float>(amountDrops);
    drippingDrops->limit = amountDrippingDrops;

    const float facing = Weather::Facing();
    amountDrops = minDrops + RoundToInt(static_cast<float>(maxDrops - minDrops) * facing);
    amountDrippingDrops = minDrippingDrops + RoundToInt(static_cast<float>(maxDrippingDrops - minDrippingDrops) * facing);
}
