#include "game/vehicles/consumables/WornItem.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

void WornItem::SetUp() {
    AttachTo(Place());
    Show(true);
    CallEvery(0.1, &WornItem::CheckTime);
    Dispatcher::Subscribe(EventId::TankKilled, this, &WornItem::OnVehicleKilled);
    if (!owner->IsAvailable()) Disappearing();  // its owner has been destroyed meanwhile
}

Ref<SceneObject> WornItem::Place() {
    return owner->Body();
}

float WornItem::Duration() const {
    return consumableInfo->duration;
}

// Uses the room's clock, as effects do, so that it ends for everybody at once, even for players who joined later. Besides, the game's own
// clock stands still while the player looks at another application.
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
