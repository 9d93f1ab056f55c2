#include "game/spare/Array_Mat_Test.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/MiscTools.h"

SCENE_CLASS(Array_Mat_Test, WaveSurface)

static constexpr float PhasesASecond = 2;

static Vec3 RandomDirection(float leastX) {
    using MiscTools::RandomBetween;
    return Vec3{RandomBetween(leastX, 0.5f), RandomBetween(0.f, 0.5f), RandomBetween(-0.5f, 0.5f)}.Normalised();
}

// The first waves come from only one half of the area that later ones come from.
void Array_Mat_Test::BeforeFirstFrame() {
    for (size_t i = 0; i < array.size(); ++i) array[i] = {RandomDirection(0), float(i) / float(array.size())};
}

void Array_Mat_Test::EachFrame() {
    Advance(PhasesASecond);
    for (Wave& wave : array)
        if (wave.phase >= 1) wave = {RandomDirection(-0.5f), 0};
    Show();
}
