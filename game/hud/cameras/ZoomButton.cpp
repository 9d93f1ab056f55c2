#include "game/hud/cameras/ZoomButton.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/panels/StatTable.h"

SCENE_CLASS(ZoomButton, Component, sprZoom, activationScript)

void ZoomButton::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::ZoomStateChanged, this, &ZoomButton::OnZoomStateChanged);
    Dispatcher::Subscribe(EventId::TankKilled, this, &ZoomButton::OnTankKilled);
    sprZoom->OnDown += {this, &ZoomButton::ChangeZoomState};
}

void ZoomButton::ChangeZoomState() {
    if (!StatTable::OnScreen()) Dispatcher::Send(EventId::ChangeZoomState);
}

void ZoomButton::OnZoomStateChanged() {
    if (activationScript && BattleCamera::Instance) activationScript->Activated(BattleCamera::Instance->IsZoomed());
    UpdateButton();
}

void ZoomButton::OnTankKilled(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) UpdateButton();
}
