#include "game/vehicles/sound/SoundControllerTankNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/sound/EngineSound.h"
#include "game/vehicles/tanks/TankControllerNG.h"

SCENE_CLASS(SoundControllerTankNG, SoundControllerTank, enginePitch, idlePitch, fullAccelPitch, fullReversePitch, rateOfPitchChange)

void SoundControllerTankNG::WhenWoken() {
    SoundControllerTank::WhenWoken();
    tankController = object.Get<TankControllerNG>();
    engine = object.Get<EngineSound>();
}

void SoundControllerTankNG::EachFrame() {
    if (!tankController->IsInitialized()) return;
    if (tankController->IsAvailable() != engine->IsPlaying()) tankController->IsAvailable() ? engine->Play() : engine->Stop();
    RevEngine();

    if (!tankController->IsMain()) return;
    if (const auto weapon = tankController->SuperWeaponBC(); weapon && weapon->Reloaded())  // true once after each reload
        if (const auto sound = SuperWeaponReloadingSound())
            AudioDispatcher::PlayClipAtPosition(sound, object.Position(), RELOADING_SUPERWEAPON_VOLUME);
}

void SoundControllerTankNG::RevEngine() {
    const float fastest = tankController->MaxSpeed(), carSpeedQ = fastest > 0 ? std::abs(tankController->speedKmH / fastest) : 0;

    // The controls of this device say nothing about another player's throttle.
    const float verticalInput = tankController->IsMine() ? tankController->YAxisControl() : 0;

    // Without throttle the wheels turn the engine, from 0.54 of `idlePitch` at rest to 1.89 of it at top speed.
    const float coastingPitch = idlePitch * Lerp(0.4f, 1.4f, carSpeedQ) * 1.35f;
    const float wanted =
        verticalInput == 0 ? coastingPitch : enginePitch.At(carSpeedQ) * (verticalInput > 0 ? fullAccelPitch : fullReversePitch);
    engine->Pitch(MoveTowards(engine->Pitch(), wanted, rateOfPitchChange));
}

Shared<AudioClip> SoundControllerTankNG::SuperWeaponReloadingSound() const {
    switch (tankController->SuperWeaponInfo->SuperWeaponType()) {
        case SuperWeaponType::MachineGun:
            return tankController->machinegunReloadingSound;
        case SuperWeaponType::AGS:
            return tankController->agsReloadingSound;
        case SuperWeaponType::ATGW:
            return tankController->atgwReloadingSound;
        default:
            return {};
    }
}
