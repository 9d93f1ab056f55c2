#include "engine/spare/Animator.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"

SCENE_CLASS(Animator, Component, floats)

void Animator::SetFloat(const std::string& name, float value) {
    const auto found = floats.find(name);
    if (found == floats.end()) return;
    Animation& animation = *found->second;
    animation.speed = value;
    if (!animation.IsPlaying()) animation.Play();
}
