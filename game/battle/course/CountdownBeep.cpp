#include "game/battle/course/CountdownBeep.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(CountdownBeep, Component, timerTickSound)

namespace {
constexpr int fromSecond = 10, fastFromSecond = 5;

bool IsTime() {
    const int remaining = BattleController::TimeRemaining();
    return remaining > 0 && remaining <= fromSecond && BattleController::MyVehicle();
}
}

void CountdownBeep::EachFrame() {
    if (IsTime()) PlayCountdownSound();
}

void CountdownBeep::PlayCountdownSound() {
    if (!beeping.Running()) beeping = Run(Beep());
}

Routine CountdownBeep::Beep() {
    while (IsTime()) {
        AudioDispatcher::PlayClip(timerTickSound);  // also while the camera shows who destroyed the player
        co_await Seconds(BattleController::TimeRemaining() <= fastFromSecond ? 0.5 : 1);
    }
}
