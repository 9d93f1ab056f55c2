#include "game/shop/vehicles/PurchaseMoment.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tweens/TweenBase.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hangar/stage/VehicleStorage.h"

SCENE_CLASS(PurchaseMoment, Component, effect, effectTime, sound, nextStep)

void PurchaseMoment::WhenWoken() {
    Dispatcher::Subscribe(EventId::VehicleBought, {this, &PurchaseMoment::OnVehicleBought});
}

void PurchaseMoment::OnVehicleBought() {
    HangarController::PlaySound(sound);
    if (nextStep) nextStep->Play();
    if (!effect || !VehicleStorage::Instance) return;
    EndEffect();
    shown = effect->Copy(&VehicleStorage::Instance->object);
    CancelCalls(&PurchaseMoment::EndEffect);
    CallAfter(effectTime, &PurchaseMoment::EndEffect);
}

void PurchaseMoment::EndEffect() {
    if (shown) shown->Destroy();
}
