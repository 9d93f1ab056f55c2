#include "game/spare/test_ShuttleLanding.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(test_ShuttleLanding, Component, _ps, maxPosition)

void test_ShuttleLanding::BeforeFirstFrame() {
    startVector = object.Position();
    initPositionForParticles = _ps->object.Position();
    initRadius = _ps->radius;
}

void test_ShuttleLanding::EachFrame() {
    const Vec3 at = object.Position();
    _ps->object.Position({at.x, initPositionForParticles.y, at.z});

    // These heights are measured from y = 0. Each new radius is logged. At 1 and below, the dust keeps the radius that it has.
    const float top = maxPosition.y + initPositionForParticles.y;
    if (const float radius = top == 0 ? 0 : initRadius * (top - at.y) / top; radius > 1) {
        _ps->radius = radius;
        DT::Log(TextOf(radius));
    }

    at.y > maxPosition.y + startVector.y ? _ps->Stop() : _ps->Play();
}
