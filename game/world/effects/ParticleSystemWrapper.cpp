#include "game/world/effects/ParticleSystemWrapper.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(ParticleSystemWrapper, Component)

void ParticleSystemWrapper::WhenWoken() {
    for (auto& system : object.GetBelow<::ParticleSystem>()) children.push_back({system, system->startColour});
}

void ParticleSystemWrapper::SetChildrenAlpha(float value) {
    for (auto& child : children) child.ParticleSystem->startColour.a = child.InitialColor.a * value;
}

void ParticleSystemWrapper::SetChildrenColor(Colour value) {
    for (auto& child : children) child.ParticleSystem->startColour = value;
}
