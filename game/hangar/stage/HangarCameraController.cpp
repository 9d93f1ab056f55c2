#include "game/hangar/stage/HangarCameraController.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/input/RawInput.h"
#include "engine/math/Maths.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/lists/ScrollableVerticalPanel.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/RightPanel.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresPage.h"

SCENE_CLASS(HangarCameraController, Component, cam, logEnabled, minXAngle, maxXAngle, defaultRotationSpeedX, defaultRotationSpeedY,
            minCameraZoomZ, maxCameraZoomZ, zoomSpeedPC, autoMaxZoom, camMoveToMaxZoomSpeed, camMoveToMaxZoomDelay, dafaultCameraZoomZMKN,
            maxYPositionMKNPrem, maxDegreesDelta, maxDistanceDelta, minCamApproachTime, maxCamApproachTime, fromToOrbitApproachTime,
            approximationTolerance, cachedTopGuiPanelRenderer, cachedBottomPanelsRenderers, FreezeMotion)

namespace {
constexpr float swipeSpeed = 700;      // degrees per second for each inch that a finger moves in a frame
constexpr float pinchSpeed = 7;        // metres per second for each inch between the fingers
constexpr float wheelStep = 0.5f;      // metres for each notch of the mouse wheel
constexpr float parkedBelow = -10000;  // a panel below this has been moved out of sight

// An empty box if it is hidden. The top of an empty box is at -INFINITY.
Box BoundsIfShown(const Ref<ObjectRenderer>& renderer) {
    return renderer && renderer->object.Shown() ? renderer->Bounds() : Box();
}
}

void HangarCameraController::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe({EventId::TouchableAreaChanged, EventId::ResolutionChanged}, this,
                          &HangarCameraController::OnTouchableAreaChanged);
    Dispatcher::Subscribe({EventId::VipStatusUpdated, EventId::AfterHangarInit}, this, &HangarCameraController::SetZoomRange);
    Dispatcher::Subscribe(EventId::ModuleSelected, this, &HangarCameraController::OnModuleSelected);
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &HangarCameraController::OnVehicleSelected);
    GUIPager::OnPageChange += {this, &HangarCameraController::OnPageChange};
    cam->object.Rotation(Quat::Look(object.Position() - cam->object.Position()));
}

void HangarCameraController::BeforeFirstFrame() {
    camEulerAngles = object.Rotation().EulerAngles();
    initialYaw = camEulerAngles.y;
    initialCamEulerAnglesZ = camEulerAngles.z;
    initialPosition = object.Position();
    if (dafaultCameraZoomZMKN < 0) Depth() = dafaultCameraZoomZMKN;
}

void HangarCameraController::EachFrameLate() {
    if (std::exchange(isTouchableAreaStale, false)) MeasureTouchableArea();  // by now the panels are in place
    Fly();
    if (CanControlCam() && !ScoresPage::IsScrolling) Control();
    if (CanRotateCam()) Rotate();
    if (ProfileInfo::IsPlayerVIP() && cam->object.Position().y > maxYPositionMKNPrem) Zoom(-zoomSpeedPC * 0.05f);
}

// Without an event bus, there are no pages that could forbid it.
bool HangarCameraController::CanControlCam() {
    const auto* page = GUIPager::ActivePage();
    return !Dispatcher::HasInstance() || (page && page->AllowCamRotationControl());
}

bool HangarCameraController::CanRotateCam() {
    const auto* page = GUIPager::ActivePage();
    return !Dispatcher::HasInstance() || (page && page->AllowCamRotation());
}

float& HangarCameraController::Depth() const {
    return cam->object.pose.position.z;
}

bool HangarCameraController::IsCamZoomRestored() const {
    return SameButForRounding(maxCameraZoomZ, Depth());
}

bool HangarCameraController::IsCamWrapperPosRestored() const {
    return Distance(object.Position(), initialPosition) < 0.05f;
}

void HangarCameraController::Trace(const std::string& text) const {
    if (logEnabled) DT::LogError(text);  // nothing has failed: as an error, it stands out
}

void HangarCameraController::Control() {
    const auto fingers = RawInput::Pointers();
    if (fingers.size() == 1) Swipe(fingers[0]);
    if (fingers.size() == 2) Pinch(fingers[0], fingers[1]);

    const MouseState& mouse = RawInput::Mouse();
    if (mouse.wheel != 0 && Now::frameTime > 0 && touchableArea.Contains(mouse.position)) Zoom(-mouse.wheel * wheelStep / Now::frameTime);
}

void HangarCameraController::Swipe(const Touch& finger) {
    if (!touchableArea.Contains(finger.position)) return;
    wantedPitch.reset();
    wantedYaw.reset();
    if (finger.phase == Touch::Phase::Still) FreezeMotion();
    if (finger.phase != Touch::Phase::Moved) return;
    const Vec2 inches = finger.movement / Device::ScreenDpi();
    rotationSpeedX = -inches.y * swipeSpeed;
    rotationSpeedY = inches.x * swipeSpeed;
    defaultRotationSpeedY = std::abs(defaultRotationSpeedY) * Sign(inches.x);  // then the camera keeps turning that way by itself
}

void HangarCameraController::Pinch(const Touch& first, const Touch& second) {
    if (first.phase != Touch::Phase::Moved && second.phase != Touch::Phase::Moved) return;
    const Vec2 gap = first.position - second.position, gapBefore = gap - (first.movement - second.movement);
    const float inches = gap.Length() / Device::ScreenDpi();
    Zoom(inches * (gap.Length() > gapBefore.Length() ? -pinchSpeed : pinchSpeed));
}

void HangarCameraController::Zoom(float speed) {
    if (maxCameraZoomZ <= minCameraZoomZ) return;
    Depth() = MoveTowards(Depth(), speed > 0 ? minCameraZoomZ : maxCameraZoomZ, std::abs(speed) * Now::frameTime);
}

void HangarCameraController::Rotate() {
    rotationSpeedX = Lerp(rotationSpeedX, defaultRotationSpeedX, Now::frameTime);
    rotationSpeedY = Lerp(rotationSpeedY, defaultRotationSpeedY, Now::frameTime);

    const auto turned = [&](float angle, std::optional<Turn>& wanted, float speed) {
        if (!wanted) return angle + speed * Now::frameTime;
        angle = MoveTowardsAngle(angle, wanted->to, wanted->speed * Now::frameTime);
        if (std::abs(DeltaAngle(angle, wanted->to)) < approximationTolerance) wanted.reset();
        return angle;
    };
    const float pitch = turned(camEulerAngles.x, wantedPitch, rotationSpeedX);
    const float yaw = turned(camEulerAngles.y, wantedYaw, rotationSpeedY);

    // Around a spaceship, the camera may also go full circle vertically.
    camEulerAngles = {GameData::IsGame(spaceships) ? Repeat(pitch, 360) : HelpTools::ClampAngle(pitch, minXAngle, maxXAngle),
                      Repeat(yaw, 360), initialCamEulerAnglesZ};
    object.Rotation(Quat::Euler(camEulerAngles));
}

// The VIP hangar has less room. It is a separate scene, so the normal hangar starts with its own range again.
void HangarCameraController::SetZoomRange() {
    if (!GameData::IsGame(Game::Drovane) || !ProfileInfo::IsPlayerVIP()) return;
    minCameraZoomZ = -10;
    maxCameraZoomZ = -4.2f;
}

void HangarCameraController::MeasureTouchableArea() {
    if (!HangarController::Instance) return;
    const auto camera = HangarController::Instance->Sprite2dGuiCamera();
    const Rect screen = camera->ScreenExtents();
    Vec3 low{screen.x, screen.y, 0}, high{screen.Right(), screen.Top(), 0};

    if (cachedTopGuiPanelRenderer) high.y = cachedTopGuiPanelRenderer->Bounds().min.y;
    for (const auto& panel : cachedBottomPanelsRenderers)  // each belongs to another page, so at most one is visible
        if (const Box bounds = BoundsIfShown(panel); bounds.max.y >= parkedBelow) low.y = bounds.max.y;
    if (const auto scores = ScoresController::Instance; scores && scores->mainBackground)
        if (const Box bounds = BoundsIfShown(scores->mainBackground->Get<ObjectRenderer>()); !bounds.Empty()) low.x = bounds.max.x;
    if (const auto right = RightPanel::Instance)
        if (const Box bounds = BoundsIfShown(right->rightPanel->object.GetFirstBelow<ObjectRenderer>()); !bounds.Empty())
            high.x = bounds.min.x;

    const Vec2 from = camera->WorldToScreen(low), to = camera->WorldToScreen(high);
    touchableArea = {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x), std::abs(to.y - from.y)};
}
