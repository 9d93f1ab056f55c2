#include "game/spare/DV_Respawn_Test.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(DV_Respawn_Test, Component, _ps, BodyRenderer)

void DV_Respawn_Test::EachFrame() {
    if (!_ps) _ps = object.Get<ParticleSystem>();
    if (flag && BodyRenderer->Enabled()) _ps->Play();
    flag = !BodyRenderer->Enabled();
}
