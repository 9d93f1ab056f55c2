/*
 * Switches between waiting, timed by counter1, and flight, timed by counter2. With both times at
 * 3, shots come about 6 seconds apart.
 */
#include "game/spare/test_ShellShotAutoPlay.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"

SCENE_CLASS(test_ShellShotAutoPlay, Component, shellEffect, hitEffect, speed, timer, timerHit)

void test_ShellShotAutoPlay::BeforeFirstFrame() {
    _ps = object.Get<ParticleSystem>();
    initPosition = shellEffect->object.Position();
}

void test_ShellShotAutoPlay::EachFrame() {
    SceneObject& shell = shellEffect->object;
    // The shell also moves while waiting, so each shot must first put it back at `initPosition`.
    shell.Position(shell.Position() + speed * Now::frameTime);
    (isShotUnderWay ? counter2 : counter1) += Now::frameTime;

    if (!isShotUnderWay && counter1 >= timer) {
        isShotUnderWay = true;
        _ps->Play();
        shell.Position(initPosition);
        shellEffect->Play();
    } else if (isShotUnderWay && counter2 >= timerHit) {
        isShotUnderWay = false;
        // By now it has flown about 210 units, 3 seconds at 70.
        hitEffect->object.Position(shell.Position());
        shellEffect->Stop();
        hitEffect->Play();
        counter1 = counter2 = 0;
    }
}
