/*
 * Adds up frame time and plays the particles whenever `timer` is reached.
 */
#include "game/spare/test_WeaponAutoPlay.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"

SCENE_CLASS(test_WeaponAutoPlay, Component, _ps, timer)

void test_WeaponAutoPlay::EachFrame() {
    counter += Now::frameTime;
    if (counter < timer) return;
    // The excess is dropped: at 0.03 a frame, 0.1 becomes 0.12.
    counter = 0;
    if (!_ps) _ps = object.Get<ParticleSystem>();
    _ps->Play();
}
