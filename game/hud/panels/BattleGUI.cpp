#include "game/hud/panels/BattleGUI.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/objects/Frame.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/HandBrakeButton.h"
#include "game/gui/pages/GUIController.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/controls/FireButtonBase.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/hud/panels/BattleQuestUI.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/sights/ScaledGunSight.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_RECORD(BattleGUI::SceneObjectParams, sceneObject, position)
SCENE_RECORD(BattleGUI::DummyClass, description, list)
SCENE_CLASS(BattleGUI, Component, battleQuestUi, objectsToHideWhenStatTableAppears, objectsToHideOnExitToHangar, objectsToActivateOnAwake,
            objectsToDeactivateOnAwake, fireButtons, differentControlModesJoyCoords, minGunsightScale, maxGunsightScale)

void BattleGUI::SceneObjectParams::SetLocalPosition() const {
    if (sceneObject) sceneObject->pose.position = position;
}

template <class T>
void BattleGUI::FindPart(Ref<T>& part, const std::string& path, bool required) {
    part = GUIController::CheckReferentObject(Ref(&object), path, part, required);
}

void BattleGUI::WhenWoken() {
    IsInitialized = false;
    Instance = this;
    MiscTools::SetObjectsActivity(objectsToActivateOnAwake, true);
    MiscTools::SetObjectsActivity(objectsToDeactivateOnAwake, false);

    guiCamera = object.Child("Sprite2dCamera")->Get<InterfaceCamera>();
    const bool hasSight2D = GameData::IsGame(Game::Zentrik | Game::Morkane);
    const bool flies = GameData::IsGame(flying);
    if (!hasSight2D) FindPart(iGunSight, "Sprite2dCamera/GunSight");
    FindPart(joystickManager, "Sprite2dCamera/Anchor (LowerLeft)/Controls");
    FindPart(zoomButton, "Sprite2dCamera/Anchor (LowerLeft)/Controls/Zoom/sprZoom", !flies);  // nothing that flies has a zoom
    FindPart(lblStatusBar, "Sprite2dCamera/Anchor (LowerCenter)/lblStatusBar");
    if (hasSight2D) {
        gunSight2D.emplace(object.Child("Sprite2dCamera/Anchor (MiddleCenter)/GunSight2D"));
        FindPart(staticGunsight, "Sprite2dCamera/Anchor (LowerLeft)/StaticGunsight2D", /*required=*/false);
    }
    if (flies) FindPart(ThrottleLevel, "Sprite2dCamera/Anchor (LowerLeft)/Controls/Throttle");

    for (const auto& button : fireButtons)
        if (button) fireButtonsDict[button->shellType] = button;

    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleGUI::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::OnExitToHangar, this, &BattleGUI::OnExitToHangar);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &BattleGUI::OnStatTableChangeVisibility);
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &BattleGUI::SwapControlLayout);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &BattleGUI::HideGunSight);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &BattleGUI::HideGunSight);
    Dispatcher::Subscribe(EventId::TankKilled, this, &BattleGUI::OnTankKilled);
}

void BattleGUI::BeforeFirstFrame() {
    HideGunSight();
    if (lblStatusBar) lblStatusBar->text = Localizer::GetText("ConnectionTry");
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, false);
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, false);
    SwapControlLayout();
    if (!IsTargetPlatformForShowingJoysticks()) HideTouchControls();
    BravikSplashScreen::SetActive(false);
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    AddBattleTutorialComponent();
}

Task<> BattleGUI::AddBattleTutorialComponent() {
    if (!ProfileInfo::IsBattleTutorial()) co_return;
    co_await NextFrame;  // by then the screen's parts have started
    // In the other editions, the same lessons serve keys and joysticks.
    const bool hasOwnLessonsForKeys = GameData::IsGame(helicopters) && !IsTargetPlatformForShowingJoysticks();
    const auto lessons = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(
        HelpTools::GameBundle("tutorials"), hasOwnLessonsForKeys ? "BattleTutorial_PC" : "BattleTutorial");
    if (Alive() && lessons) lessons->Copy(&object)->name = "BattleTutorial";
}

bool BattleGUI::IsTargetPlatformForShowingJoysticks() {
    return Device::TouchControls() && !SocialLogin::IsWebPlatform();
}

// Helicopters climb with a second stick or with the throttle, depending on the player's settings.
void BattleGUI::SwapControlLayout() {
    if (!GameData::IsGame(helicopters)) return;
    const bool bySlider = ProfileInfo::isSliderControl;
    if (joystickManager && joystickManager->joysticks.size() > 1) joystickManager->joysticks[1]->object.Active(!bySlider);
    if (ThrottleLevel) ThrottleLevel->object.Active(bySlider);
    if (const size_t mode = bySlider ? 1 : 0; mode < differentControlModesJoyCoords.size())
        for (const SceneObjectParams& control : differentControlModesJoyCoords[mode].list) control.SetLocalPosition();
}

// Moves the controls out of view, because other code shows and hides them. The throttle stays, because it also shows the speed.
void BattleGUI::HideTouchControls() {
    const auto hide = [](const auto& control) {
        if (control) control->object.Position(control->object.Position() + Vec3{10000, 10000, 10000});
    };
    hide(zoomButton);
    hide(HandBrakeButton::instance);
    if (joystickManager) std::ranges::for_each(joystickManager->joysticks, hide);
    std::ranges::for_each(fireButtons, hide);
}

bool BattleGUI::IsWindowOnScreen() {
    return PlayerControls::AreTaken();
}

void BattleGUI::SetStatusText(const std::string& text) {
    if (!Instance || !Instance->lblStatusBar) return;
    Instance->lblStatusBar->text = text;
    Instance->lblStatusBar->object.Active(!text.empty() && !StatTable::OnScreen());
}

// --- the gun sight

// Shows what the player's vehicle aims at in this frame.
void BattleGUI::EachFrame() {
    const auto own = BattleController::MyVehicle();
    if (!own || !own->IsAvailable()) return;
    const auto last = std::exchange(target, own->Target());
    // From one target to the next, a helicopter's sight jumps. Other sights glide.
    if (!target || (last != target && GameData::IsGame(helicopters))) HideTargetMark();
    if (target) ShowGunSightForWorld(own->TargetPosition(), own->TargetDistance());
    if (GameData::IsGame(flying)) MoveStaticGunsight(own->object.World());
}

void BattleGUI::HideGunSight() {
    if (iGunSight) iGunSight->HideStaticGunSight();
    HideTargetMark();
}

void BattleGUI::HideTargetMark() {
    if (iGunSight)
        iGunSight->HideTargetGunSight();
    else if (gunSight2D)
        gunSight2D->GO->pose.position = {0, -10000, 0};  // so far away that it jumps back instead of gliding
}

void BattleGUI::ShowGunSightForWorld(Vec3 point, float distance) {
    if (iGunSight)
        iGunSight->ShowTargetGunSight(point, distance);
    else if (gunSight2D)
        ShowGunSight2D(point, distance);
}

void BattleGUI::MoveStaticGunsight(const Pose& gun) {
    constexpr float far = 2000;  // metres
    const Vec3 ahead = gun.position + gun.rotation.Forward() * far;
    if (iGunSight)
        iGunSight->ShowStaticGunSight(ahead);
    else if (staticGunsight)
        GunSightBase::PutMark(staticGunsight->object, ahead);
}

// A helicopter's sight shrinks with the distance, Zentrik's keeps its size. Helicopters have no zoom yet, so `zoomed` is always false.
void BattleGUI::ShowGunSight2D(Vec3 point, float distance) {
    if (GameData::IsGame(helicopters)) {
        const bool zoomed = BattleCamera::Instance && BattleCamera::Instance->IsZoomed();
        gunSight2D->SetScale(Vec3::One * (zoomed ? 1 : ScaledGunSight::DistanceScale(distance, minGunsightScale, maxGunsightScale)));
    }
    GunSightBase::GlideMark(*gunSight2D->GO, point);
}

void BattleGUI::OnTankKilled(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) HideGunSight();
}

void BattleGUI::EachFrameLate() {
    const auto own = BattleController::MyVehicle();
    // Nortage's sight would tremble if it were placed before the camera moves.
    if (GameData::IsGame(Game::Nortage) && own && own->IsAvailable()) MoveStaticGunsight(own->Turret()->World());
    // Whatever the table hid wasn't kept up to date. Without this, clock, armour and nameplates would show old values for one frame.
    if (std::exchange(tableWasClosed, false)) Frame::CatchUp(object);
}

// --- what is shown, and when

void BattleGUI::OnMainTankAppeared() {
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, true);
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, true);
    SetStatusText({});  // it has said that the game is connecting
    IsInitialized = true;
    Dispatcher::Send(EventId::BattleGUIIntialized);
}

void BattleGUI::OnExitToHangar() {
    MiscTools::SetObjectsActivity(objectsToHideOnExitToHangar, false);
    BravikSplashScreen::SetActive(true, /*showLabels=*/true);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
}

void BattleGUI::OnStatTableChangeVisibility(bool isShown) {
    MiscTools::SetObjectsActivity(objectsToHideWhenStatTableAppears, !isShown);
    tableWasClosed = !isShown;
    SetStatusText(lblStatusBar ? *lblStatusBar->text : "");  // the same text; only its visibility changes
}
