#include "engine/spare/AnimatedSprite.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(AnimatedSprite, Sprite, pictures, picturesPerSecond, loop, playAtStart, Play, Stop)

void AnimatedSprite::Play() {
    playing = !pictures.empty();
    start = Now::time;
    if (playing) picture = pictures.front();
}

void AnimatedSprite::Stop() {
    playing = false;
}

void AnimatedSprite::WhenEnabled() {
    Sprite::WhenEnabled();
    if (playAtStart) Play();
}

void AnimatedSprite::EachFrame() {
    if (!playing) return;
    const auto passed = size_t((Now::time - start) * picturesPerSecond);
    if (loop || passed < pictures.size()) {
        picture = pictures[passed % pictures.size()];
        return;
    }
    playing = false;
    picture = pictures.back();
    OnEnd(this);
}
