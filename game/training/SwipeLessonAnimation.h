#pragma once

#include <vector>

#include "engine/objects/Component.h"

class BaseSprite;

// Shows how to turn the turret: a hand comes down between two arrows, swipes to the right and lifts, over and over.
class SwipeLessonAnimation : public Component {
public:
    static constexpr float THRESHOLD = 0.99f;  // an alpha that counts as 1
    static constexpr float HAND_MOVE_LENGTH = 400;

    Ref<BaseSprite> sprArrowLeft, sprArrowRight, sprHand;
    Ref<BaseSprite> sprCircle;  // where the finger touches
    Ref<SceneObject> handWrapper, wrapper;
    float fadingSpeed = 0.1f;                             // fraction of the remaining way, each frame
    float handFadingRatio = 0.5f, circleFadingRatio = 2;  // of that speed
    float moveSpeed = 1.25f;                              // units a frame

    void Play();  // only once in a tutorial, because Stop leaves the hand where it is
    void Stop();

    void WhenWoken() override;

private:
    Routine Animate();
    Routine Fade(std::vector<Ref<BaseSprite>> sprites, float goal, float ratio);

    Routine animationRoutine;
};
