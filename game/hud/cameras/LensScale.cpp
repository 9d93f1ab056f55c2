#include "game/hud/cameras/LensScale.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/LensFlare.h"
#include "engine/math/Maths.h"
#include "game/hud/cameras/BattleCamera.h"

SCENE_CLASS(LensScale, Component, nearSize, farSize, maxDistance)

void LensScale::WhenWoken() {
    lens = object.Get<LensFlare>();
}

void LensScale::EachFrame() {
    if (const auto camera = BattleCamera::Instance)
        lens->brightness = Lerp(nearSize, farSize, Distance(camera->object.Position(), object.Position()) / maxDistance);
}
