#pragma once

#include <vector>

#include "engine/sprites/Sprite.h"

// Shows pictures one after another.
class AnimatedSprite : public Sprite {
public:
    std::vector<std::string> pictures;
    float picturesPerSecond = 12;
    bool loop = true;
    bool playAtStart = true;
    Event<Ref<AnimatedSprite>> OnEnd;  // only if it doesn't loop

    void Play();  // from the first picture
    void Stop();  // the picture stays
    bool IsPlaying() const { return playing; }

    void WhenEnabled() override;
    void EachFrame() override;

private:
    bool playing = false;
    double start = 0;
};
