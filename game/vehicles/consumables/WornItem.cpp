#include "game/vehicles/consumables/WornItem.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"

void WornItem::SetUp() {
    AttachTo(Place());
    Show(true);
    CallAfter(Duration(), &WornItem::Disappearing);
    Dispatcher::Subscribe(EventId::TankKilled, {this, &WornItem::OnVehicleKilled});
    if (!owner->IsAvailable()) Disappearing();  // destroyed while the item was on its way
}

Ref<SceneObject> WornItem::Place() {
    return owner->Body();
}

float WornItem::Duration() const {
    return consumableInfo->duration;
}

void WornItem::OnVehicleKilled(const Kill& kill) {
    if (IsOwnersDeath(kill)) Disappearing();
}

void WornItem::Disappearing() {
    if (std::exchange(isGone, true)) return;
    Show(false);
    AnnounceEnd();
    DestroyOverNetwork();
}
