#include "engine/objects/Frame.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/base/MainThread.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/TimedCalls.h"
#include "engine/objects/World.h"

namespace {
template <class F>
void TellAll(const char* hook, const F& call) {
    for (auto& component : Scenes::FindAll<Component>(HiddenToo))
        if (component) Guarded(*component, hook, [&] { call(*component); });
}
}

void Frame::Begin(double seconds, bool shown) {
    assert(IsMainThread());
    assert(std::isfinite(seconds) && seconds >= 0);
    ++Now::frame;
    Now::realTime += seconds;
    Now::realFrameTime = float(seconds);
    pictureTime = std::exchange(isShown, shown) ? seconds : pictureTime + seconds;  // begins anew after a frame that was shown
    // A long frame slows the game down instead of making it leap.
    const double played = std::min(seconds, 0.1) * Now::timeScale;
    Now::time += played;
    Now::sceneTime += played;
    Now::frameTime = float(played);
    Now::smoothFrameTime += (Now::frameTime - Now::smoothFrameTime) * 0.2f;
}

void Frame::FirstFrameHooks() {
    Stepping::RunFirstFrameHooks();
}

void Frame::PhysicsStepHooks() {
    const float frameTime = std::exchange(Now::frameTime, Now::physicsStep);
    Stepping::RunStep(Step::Physics, &Component::EachPhysicsStep, "EachPhysicsStep");
    Now::frameTime = frameTime;
}

void Frame::AfterPhysicsStep() {
    Coroutine::ResumeWaiting(Coroutine::Moment::PhysicsStep);
}

void Frame::FrameHooks() {
    Stepping::RunStep(Step::Frame, &Component::EachFrame, "EachFrame");
    TimedCalls::RunDue();
    Coroutine::ResumeWaiting(Coroutine::Moment::Frame);
    Stepping::RunStep(Step::FrameLate, &Component::EachFrameLate, "EachFrameLate");
}

void Frame::CatchUp(const SceneObject& below) {
    Stepping::CatchUp(below, Step::Frame, &Component::EachFrame, "EachFrame");
    Stepping::CatchUp(below, Step::FrameLate, &Component::EachFrameLate, "EachFrameLate");
}

void Frame::End() {
    Coroutine::ResumeWaiting(Coroutine::Moment::EndOfFrame);
    SceneWorld::DestroyDying();
    Scenes::ChangeIfAsked();
}

void Frame::Paused(bool paused) {
    TellAll("WhenPaused", [=](Component& one) { one.WhenPaused(paused); });
}
void Frame::Focused(bool focused) {
    TellAll("WhenFocused", [=](Component& one) { one.WhenFocused(focused); });
}
void Frame::Quit() {
    TellAll("WhenQuitting", [](Component& one) { one.WhenQuitting(); });
}

void Frame::DestroyEverything() {
    for (int round = 0; round < 10 && !SceneWorld::roots.empty(); ++round)
        SceneWorld::DestroyAllObjects(/*keptToo=*/true);  // WhenDestroyed may create more objects
    SceneWorld::DestroyAllObjects(/*keptToo=*/true);      // the loop leaves templates alone if there are no roots
    Coroutine::StopAll();
    SceneWorld::DestroyDying();
}

void StepFrame(double seconds) {
    Frame::Begin(seconds);
    Frame::FirstFrameHooks();
    Frame::PhysicsStepHooks();
    Frame::AfterPhysicsStep();
    Frame::FrameHooks();
    Frame::End();
}
