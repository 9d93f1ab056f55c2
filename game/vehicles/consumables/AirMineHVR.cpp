#include "game/vehicles/consumables/AirMineHVR.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(AirMineHVR, Component)

void AirMineHVR::WhenWoken() {
    animation = object.Get<Animation>();
}

void AirMineHVR::WhenEnabled() {
    animation->Stop();
    clips = animation->clips;
    for (auto& clip : clips) animation->PlayNext(clip->name);
}

void AirMineHVR::EachFrame() {
    const Vec3 up = object.Rotation().Up();
    if (Angle(up, Vec3::Up) <= 0.01f) return;
    object.Rotation(Quat::FromTo(up, MoveTowards(up, Vec3::Up, STABILIZATION_SPEED * Now::frameTime)) * object.Rotation());
}
