/*
 * Starts a wave at each contact, in the next slot of the inherited array, and advances and shows
 * them all each frame.
 */
#include "game/spare/test_col.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Contact.h"

SCENE_CLASS(test_col, WaveSurface, target)

static constexpr float PhasesASecond = 1.5f;

void test_col::EachFrame() {
    Advance(PhasesASecond);
    Show();
}

void test_col::WhenContactBegins(const Contact& contact) {
    // `count` never falls, so finished slots aren't used again.
    if (count == array.size()) return;  // all five waves are used
    const Vec3 col_pos = contact.point, middle = target ? target->Position() : object.Position();
    array[count++] = {(col_pos - middle).Normalised(), 0};
}
