#include "game/vehicles/consumables/ShieldItem.h"

#include "engine/data/SceneClass.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/looks/BodykitController.h"

SCENE_CLASS(ShieldItem, Component)

void ShieldItem::Show(bool shown) {
    isShown = shown;
    if (owner && owner->bodykitController) owner->bodykitController->ShowShield(shown, shown ? Duration() : 0);
}

// The owner's device may end it slightly before its time is over here.
void ShieldItem::WhenDestroyed() {
    if (isShown) Show(false);
    WornItem::WhenDestroyed();
}
