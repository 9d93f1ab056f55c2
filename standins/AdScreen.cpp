#include "standins/AdScreen.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/input/BackKey.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "standins/StandIns.h"

SCENE_CLASS(AdScreen, Component, countdown, progress, actor, actorsWay, Close)

void AdScreen::WhenWoken() {
    BackKey::Claim({this, &AdScreen::Close});
}

Task<bool> AdScreen::Play(float seconds, bool isRewarded) {
    const auto object = StandIns::Open("AdScreen");
    if (!object) co_return false;
    const auto screen = object->Get<AdScreen>();
    const Vec2 fullBar = screen->progress->dimensions;
    const Vec3 actorsStart = screen->actor->Position();

    constexpr float longestStep = 0.25f;  // the ad stands still while the game is paused
    for (float played = 0; played < seconds && !screen->isClosed; played += std::min(Now::realFrameTime, longestStep)) {
        const float share = played / seconds;
        const std::string left = std::to_string(int(std::ceil(seconds - played)));
        screen->countdown->text = StandIns::Text(isRewarded ? "standInRewardIn" : "standInAdEndsIn", {left});
        // The bar is never narrower than its height, because its ends wouldn't fit.
        screen->progress->dimensions = Vec2{std::max(fullBar.y, fullBar.x * share), fullBar.y};
        screen->actor->Position(actorsStart + Vec3{screen->actorsWay * share, 3 * std::sin(played * 14), 0});
        co_await NextFrame;
        if (!screen) co_return false;
    }
    object->Destroy();
    co_return !screen->isClosed;
}
