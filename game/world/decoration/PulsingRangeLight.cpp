#include "game/world/decoration/PulsingRangeLight.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Light.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"

SCENE_CLASS(PulsingRangeLight, Component, minRange, maxRange, speed)

void PulsingRangeLight::WhenWoken() {
    light = object.Get<Light>();
}

void PulsingRangeLight::EachFrame() {
    constexpr float least = 0.01f;  // metres; a range of 0 would make it a sun, which shines everywhere
    light->range = std::max(least, minRange + PingPong(float(speed * Now::time), maxRange - minRange));
}
