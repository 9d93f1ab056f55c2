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

// One frame of a battle, in the host's order but without drawing. As in a run of the game with --fast, the clock stands still while other
// threads work. Whatever they load arrives in the same frame on every machine, so the battle always takes the same course.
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
