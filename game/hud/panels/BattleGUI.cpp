#include "game/hud/panels/BattleGUI.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscToolsScene.h"
#include "game/gui/pages/GUIController.h"
#include "game/hud/controls/FireButtonBase.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/hud/panels/StatTable.h"
#include "game/link/texts/Localizer.h"
#include "game/startup/BravikSplashScreen.h"

SCENE_CLASS(BattleGUI, Component, objectsToHideWhenStatTableAppears, objectsToHideOnExitToHangar, objectsToActivateOnAwake,
            objectsToDeactivateOnAwake, fireButtons)

template <class T>
void BattleGUI::FindPart(Ref<T>& part, const std::string& path) {
    part = GUIController::CheckReferentObject(Ref(&object), path, part, true);
}

void BattleGUI::WhenWoken() {
    IsInitialized = false;
    Instance = this;
    MiscTools::SetObjectsActivity(objectsToActivateOnAwake, true);
    MiscTools::SetObjectsActivity(objectsToDeactivateOnAwake, false);

    guiCamera = object.Child("Sprite2dCamera")->Get<InterfaceCamera>();
    FindPart(iGunSight, "Sprite2dCamera/GunSight");
    FindPart(joystickManager, "Sprite2dCamera/Anchor (LowerLeft)/Controls");
    FindPart(zoomButton, "Sprite2dCamera/Anchor (LowerLeft)/Controls/Zoom/sprZoom");
    FindPart(lblStatusBar, "Sprite2dCamera/Anchor (LowerCenter)/lblStatusBar");

    for (const auto& button : fireButtons)
        if (button) fireButtonsDict[button->shellType] = button;

    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &BattleGUI::OnMainTankAppeared});
    Dispatcher::Subscribe(EventId::OnExitToHangar, {this, &BattleGUI::OnExitToHangar});
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, {this, &BattleGUI::OnStatTableChangeVisibility});
    Dispatcher::Subscribe(EventId::BeforeReconnecting, {&BattleGUI::HideGunSight});
    Dispatcher::Subscribe(EventId::BattleEnd, {&BattleGUI::HideGunSight});
}

void BattleGUI::BeforeFirstFrame() {
    HideGunSight();
    lblStatusBar->text = Localizer::GetText("ConnectionTry");
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, false);
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, false);
    if (!IsTargetPlatformForShowingJoysticks()) HideTouchControls();
    BravikSplashScreen::SetActive(false);
    BravikSplashScreen::SetActiveWaitingIndicator(false);
}

bool BattleGUI::IsTargetPlatformForShowingJoysticks() {
    return Device::TouchControls();
}

// Out of view rather than off, since others switch them on and off.
void BattleGUI::HideTouchControls() {
    const auto hide = [](const auto& control) {
        if (control) control->object.Position(control->object.Position() + Vec3{10000, 10000, 10000});
    };
    hide(zoomButton);
    if (joystickManager) std::ranges::for_each(joystickManager->joysticks, hide);
    std::ranges::for_each(fireButtons, hide);
}

bool BattleGUI::IsWindowOnScreen() {
    return StatTable::OnScreen() || BattleSettings::OnScreen();
}

const std::map<GunShellInfo::ShellType, Ref<FireButtonBase>>& BattleGUI::FireButtons() {
    static const std::map<GunShellInfo::ShellType, Ref<FireButtonBase>> none;
    return Instance ? Instance->fireButtonsDict : none;
}

void BattleGUI::SetStatusText(const std::string& text) {
    if (!Instance || !Instance->lblStatusBar) return;
    Instance->lblStatusBar->text = text;
    Instance->lblStatusBar->object.Active(!text.empty() && !StatTable::OnScreen());
}

void BattleGUI::HideGunSight() {
    if (!Instance || !Instance->iGunSight) return;
    Instance->iGunSight->HideStaticGunSight();
    Instance->iGunSight->HideTargetGunSight();
}

void BattleGUI::ShowGunSightForWorld(Vec3 point, float distance) {
    if (Instance && Instance->iGunSight) Instance->iGunSight->ShowTargetGunSight(point, distance);
}

void BattleGUI::OnMainTankAppeared() {
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, true);
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, true);
    IsInitialized = true;
    Dispatcher::Send(EventId::BattleGUIIntialized);
}

void BattleGUI::OnExitToHangar() {
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, false);
    BravikSplashScreen::SetActive(true, true);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
}

void BattleGUI::OnStatTableChangeVisibility(EventId, EventInfo* info) {
    const auto* table = info->As<EventInfo_B>();
    if (!table) return;
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, !table->bool1);
    SetStatusText(lblStatusBar ? *lblStatusBar->text : "");
}
