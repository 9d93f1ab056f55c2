#include "game/hud/cameras/ZoomScreen.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/cameras/BattleCamera.h"

SCENE_CLASS(ZoomScreen, InterfaceModuleBase)

void ZoomScreen::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    Hide();
    Dispatcher::Subscribe(EventId::ZoomStateChanged, this, &ZoomScreen::OnZoomStateChanged);
    Dispatcher::Subscribe(EventId::TankKilled, this, &ZoomScreen::OnTankKilled);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &ZoomScreen::OnStatTableChangeVisibility);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &ZoomScreen::Hide);
}

void ZoomScreen::OnZoomStateChanged() {
    if (BattleCamera::Instance && BattleController::MyVehicle()) SetActive(BattleCamera::Instance->IsZoomed());
}

void ZoomScreen::OnTankKilled(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) Hide();
}

void ZoomScreen::OnStatTableChangeVisibility(bool isShown) {
    if (BattleController::BattleAccomplished())
        Hide();  // the camera leaves the zoom by itself
    else if (isShown && BattleCamera::Instance && BattleCamera::Instance->IsZoomed())
        Dispatcher::Send(EventId::ChangeZoomState);  // the table covers the view, so it ends the zoom
}
