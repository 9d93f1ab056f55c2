#include "game/hud/sights/Module_GunSightDV.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(Module_GunSightDV, ScaledGunSight, targetGunSight)

void Module_GunSightDV::WhenWoken() {
    ScaledGunSight::WhenWoken();
    Dispatcher::Subscribe(EventId::ZoomStateChanged, this, &Module_GunSightDV::OnZoomStateChanged);
    State(States::Standart);
    HideTargetGunSight();
}

void Module_GunSightDV::State(States value) {
    state = value;
    targetGunSight->picture = state == States::Zoomed ? "gunsight_zoomed" : "gunsight_standart";
    if (state == States::Zoomed) targetGunSight->scale = {PICTURE_SCALE, PICTURE_SCALE, 1};
}

void Module_GunSightDV::ScaleMark(float distance) {
    if (state == States::Standart) ScaledGunSight::ScaleMark(distance);
}

void Module_GunSightDV::OnZoomStateChanged(bool isZoomed) {
    State(isZoomed ? States::Zoomed : States::Standart);
}
