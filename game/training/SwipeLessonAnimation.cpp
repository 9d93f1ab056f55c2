#include "game/training/SwipeLessonAnimation.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/BaseSprite.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(SwipeLessonAnimation, Component, sprArrowLeft, sprArrowRight, sprHand, sprCircle, handWrapper, wrapper, fadingSpeed,
            handFadingRatio, circleFadingRatio, moveSpeed)

void SwipeLessonAnimation::WhenWoken() {
    Dispatcher::Subscribe({EventId::BattleTutorialSkipping, EventId::BattleEnd}, this, &SwipeLessonAnimation::Stop);
}

void SwipeLessonAnimation::Play() {
    wrapper->Active(true);
    animationRoutine.Stop();
    animationRoutine = Run(Animate());
}

void SwipeLessonAnimation::Stop() {
    animationRoutine.Stop();
    wrapper->Active(false);
}

Routine SwipeLessonAnimation::Animate() {
    constexpr double pause = 0.5;
    const std::vector<Ref<BaseSprite>> arrows{sprArrowLeft, sprArrowRight}, hand{sprHand}, touch{sprCircle};
    for (;; handWrapper->pose.position = {}) {
        // 1. Arrows, hand and touch appear one after another. The arrows then stay.
        co_await Fade(arrows, 1, 1);
        co_await Seconds(pause);
        co_await Fade(hand, 1, handFadingRatio);
        co_await Seconds(pause);
        co_await Fade(touch, 1, circleFadingRatio);
        co_await Seconds(pause);

        // 2. The swipe.
        for (const float end = handWrapper->pose.position.x + HAND_MOVE_LENGTH; handWrapper->pose.position.x < end; co_await EndOfFrame)
            handWrapper->pose.position += handWrapper->pose.rotation.Right() * moveSpeed;
        co_await Seconds(pause);

        // 3. The finger lifts.
        co_await Fade(touch, 0, circleFadingRatio);
        co_await Fade(hand, 0, handFadingRatio);
    }
}

Routine SwipeLessonAnimation::Fade(std::vector<Ref<BaseSprite>> sprites, float goal, float ratio) {
    for (; std::abs(sprites.front()->colour.a - goal) > 1 - THRESHOLD; co_await EndOfFrame)
        for (const auto& sprite : sprites) sprite->colour.a = Lerp(sprite->colour.a, goal, fadingSpeed * ratio);
}
