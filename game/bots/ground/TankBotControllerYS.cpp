#include "game/bots/ground/TankBotControllerYS.h"

#include "engine/data/SceneClass.h"
#include "game/vehicles/sound/SoundControllerTankYS.h"

SCENE_CLASS(TankBotControllerYS, TankControllerYS)

void TankBotControllerYS::UpdateBotTemplates(const Ref<VehicleController>& nativeController) {
    const auto native = nativeController.As<TankControllerYS>();
    if (!native) return;
    ProjectileTankBotController::UpdateBotTemplates(native);

    const auto copy = [&](auto... fields) { ((this->*fields = (*native).*fields), ...); };
    using T = TankControllerYS;
    copy(&T::idleSound, &T::trackSound, &T::rotationSound, &T::accelerationSound, &T::reverseSound);
    copy(&T::xAxisAccelerationStep, &T::yAxisAccelerationStep, &T::xAxisInertion, &T::yAxisInertion);
    if (const auto sounds = object.Get<SoundControllerTankYS>()) sounds->Destroy();  // only the player's tank is heard
}
