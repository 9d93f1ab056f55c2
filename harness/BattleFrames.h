#pragma once

#include <chrono>
#include <thread>

#include "engine/base/OutsideWork.h"
#include "engine/host/Host.h"
#include "engine/input/InputMap.h"
#include "engine/input/RawInput.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"

// A frame of a battle without a picture, in the host's order. As in a fast run of the game, time stands still while other threads
// work: what they load comes in the same frame on any machine, and so a battle takes the same course each time.
inline void BattleFrame() {
    static double stepped = 0;
    while (OutsideWork::Any()) std::this_thread::sleep_for(std::chrono::microseconds(100));
    Frame::Begin(1.0 / 60);
    RawInput::NextFrame();
    InputMap::Update();
    Host::NetworkStage();
    Frame::FirstFrameHooks();
    for (; stepped + Now::physicsStep <= Now::time; stepped += Now::physicsStep) {
        Frame::PhysicsStepHooks();
        Physics::Step();
        Frame::AfterPhysicsStep();
    }
    Frame::FrameHooks();
    Sound::Update(Now::realFrameTime);
    Frame::End();
}
