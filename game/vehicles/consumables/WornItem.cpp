#include "game/vehicles/consumables/WornItem.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"

void WornItem::SetUp() {
    AttachTo(Place());
    Show(true);
    CallEvery(0.1, &WornItem::CheckTime);
    Dispatcher::Subscribe(EventId::TankKilled, {this, &WornItem::OnVehicleKilled});
    if (!owner->IsAvailable()) Disappearing();  // destroyed while the item was on its way
}

Ref<SceneObject> WornItem::Place() {
    return owner->Body();
}

float WornItem::Duration() const {
    return consumableInfo->duration;
}

// By the room's clock, like the effects: the game's own stands while the player looks at another application.
void WornItem::CheckTime() {
    if (Realtime().Time() >= instantiationTime + Duration()) Disappearing();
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
