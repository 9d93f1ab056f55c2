#include "game/vehicles/consumables/SuperWeapon.h"

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/effects/EffectPoolDispatcher.h"

void SuperWeapon::SetUp() {
    const auto data = InstantiationDataBase::Parse<InstantiationDataSuperWeapon>(view->instantiationData);
    target = BattleController::Vehicle(data->TargetId);
    aimPointLocalToTarget = data->AimPointLocalToTarget;
    hitMask = MiscTools::ExcludeLayerFromMask(owner->HitMask(), owner->OwnLayer());
    SetPosition();
}

void SuperWeapon::SetPosition() {
    shotPoint = owner->GetShotPoint(this);
    AttachTo(shotPoint);
}

void SuperWeapon::PlayShot(const std::vector<Shared<AudioClip>>& sounds, float volume) {
    EffectPoolDispatcher::GetFromPool(shotEffect, object.Position(), object.Rotation(), shotPoint, /*keepRotationOfTarget=*/true);
    AudioDispatcher::PlayClipAtPosition(CollectionExtensions::GetRandomItemOrDefault(sounds), object.Position(), volume);
}

Vec3 SuperWeapon::Ahead(const Ref<VehicleController>& enemy, Vec3 point, float shellSpeed) const {
    if (shellSpeed <= 0) return point;
    Vec3 ahead = point;  // each repetition brings it nearer to where shell and vehicle meet
    for (int repetition = 0; repetition < 4; ++repetition)
        ahead = point + enemy->Velocity() * (Distance(object.Position(), ahead) / shellSpeed);
    return ahead;
}

void SuperWeapon::CountShot(GunShellInfo::ShellType shellType) const {
    if (owner && owner->IsMain()) Dispatcher::Send(EventId::MyTankShots, AboutWeapon{shellType});
}
