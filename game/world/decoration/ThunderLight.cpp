#include "game/world/decoration/ThunderLight.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Light.h"
#include "engine/objects/Now.h"
#include "game/world/effects/ParticleSystemEvents.h"

SCENE_CLASS(ThunderLight, Component, maxIntensity, interval, duration, particleSystem)

void ThunderLight::WhenWoken() {
    light = object.Get<Light>();
    ParticleSystemEvents::Started += {this, &ThunderLight::OnParticleSystemStarted};
}

void ThunderLight::BeforeFirstFrame() {
    if (!particleSystem) Launch();
}

void ThunderLight::OnParticleSystemStarted(Ref<ParticleSystem> started) {
    if (particleSystem && started == particleSystem) Launch();
}

void ThunderLight::Launch() {
    initialIntensity = light->intensity;
    nextLightningTime = Now::time + interval;
    isLaunched = true;
}

void ThunderLight::EachFrame() {
    if (!isLaunched || Now::time <= nextLightningTime) return;

    // The next flash is scheduled when this one is over. If a frame takes longer than a flash, that flash is missed, but later
    // ones aren't.
    const bool isFlashOver = Now::time >= nextLightningTime + duration;
    light->intensity = isFlashOver ? initialIntensity : maxIntensity;
    if (isFlashOver) nextLightningTime = Now::time + interval;
}
