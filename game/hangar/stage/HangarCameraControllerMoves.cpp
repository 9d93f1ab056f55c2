#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/hangar/stage/HangarCameraController.h"
#include "game/hangar/stage/HangarVehicle.h"
#include "game/hangar/stage/HangarVehicleCamParams.h"
#include "game/hangar/stage/VehicleStorage.h"
#include "game/link/catalogue/ModuleData.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/vehicles/VehicleShop.h"

namespace {
constexpr const char* ArmoryPage = "Armory";

Ref<SceneObject> ModelOf(const Ref<HangarVehicle>& vehicle) {
    const auto below = vehicle ? vehicle->object.Children() : std::vector<Ref<SceneObject>>();
    return below.empty() ? Ref<SceneObject>() : below.front();
}

float DistanceOf(const CamLookTransform& point) {
    return point.Pivot()->pose.position.z * point.LookTransform()->World().scale.z;
}
}

// ---- Starting flights

// Turns the vehicle's gun to the free side of the screen: the menu has its buttons on the right, the shop has its figures on the left.
void HangarCameraController::ShowFront(bool inShop) {
    constexpr float speed = 180;  // degrees per second
    wantedYaw = {inShop ? -initialYaw : initialYaw, speed};
}

// Returns to the angle from which the player saw the vehicle before entering the armory.
void HangarCameraController::TurnBack(Vec3 angles) {
    const auto turn = [&](float from, float to) { return Turn{to, std::abs(DeltaAngle(from, to)) / fromToOrbitApproachTime}; };
    wantedPitch = turn(camEulerAngles.x, angles.x);
    wantedYaw = turn(camEulerAngles.y, angles.y);
}

// The model takes at least a frame to load, so this subscribes to CamParamsLoaded in time.
void HangarCameraController::OnVehicleSelected(int id) {
    if (GUIPager::ActivePageName() == VehicleShop::PageName && std::exchange(vehicleInShop, id) != id) ShowFront(/*inShop=*/true);
    if (const auto vehicle = VehicleStorage::Find(id)) {
        vehicle->CamParamsLoaded -= {this, &HangarCameraController::OnCamParamsLoaded};
        vehicle->CamParamsLoaded += {this, &HangarCameraController::OnCamParamsLoaded};
    }
    // In the armory, this event only means that a profile has arrived. The vehicle is still the same, so the camera stays at its module.
    goingHome.Stop();
    if (state != States::ReturningBackToOrbiting && GUIPager::ActivePageName() != ArmoryPage) goingHome = Run(GoHome());
}

Routine HangarCameraController::GoHome() {
    if (wrapperMaxDistDelta == 0) wrapperMaxDistDelta = maxDistanceDelta;  // the last flight didn't move the rig
    while (!MoveStep(initialPosition)) co_await NextFrame;
    object.Position(initialPosition);
}

void HangarCameraController::OnCamParamsLoaded(Ref<HangarVehicleCamParams> camParams) {
    Trace("OnCamParamsLoaded()");
    if (!camParams) return DT::LogError("camParams == null");
    FindLookPoints();
    maxCameraZoomZ = camParams->minDistanceToVehicle;  // also a depth, so it is below 0
    Run(ZoomOutSoon());
}

Routine HangarCameraController::ZoomOutSoon() {
    co_await RealSeconds(camMoveToMaxZoomDelay);

    // If the armory was opened in the meantime, show its module.
    const bool showsModule = GUIPager::ActivePageName() == ArmoryPage && CurrentCamLookTransform();
    State(showsModule ? States::Approaching : States::ZoomingOut);
}

void HangarCameraController::FindLookPoints() {
    isCamLookPointsFound = true;
    for (const ModuleType type : {ModuleType::Cannon, ModuleType::Tracks, ModuleType::Armor, ModuleType::Engine, ModuleType::Reloader}) {
        CamLookTransform point(ModelOf(VehicleStorage::HangarVehicleInView()), type);
        if (!point) point = {ModelOf(ProfileInfo::InstalledHangarVehicle()), type};
        if (!point && !GameData::IsGame(Game::Drovane)) DT::LogError("lookTransform == null");
        if (!point) isCamLookPointsFound = false;
        camLookTransforms[type] = point;
    }
}

CamLookTransform HangarCameraController::CurrentCamLookTransform() const {
    const auto module = ModuleShop::ModuleInViewData();
    const auto found = module ? camLookTransforms.find(module->type) : camLookTransforms.end();
    return found == camLookTransforms.end() ? CamLookTransform() : found->second;
}

void HangarCameraController::OnModuleSelected() {
    const bool isSecondInThisFrame = std::abs(Now::time - lastModuleClickedTime) < 0.000001;  // two starts would skip Halvren's preparation
    if (!ModuleShop::ModuleInViewData() || !isCamLookPointsFound || isSecondInThisFrame) return;
    FreezeMotion();
    State(States::Approaching);
    lastModuleClickedTime = Now::time;
}

// Drovane's models may lack look points. Its camera then ignores the armory.
void HangarCameraController::OnPageChange(std::string previous, std::string page) {
    if (previous == ArmoryPage && anglesBeforeArmory) TurnBack(*std::exchange(anglesBeforeArmory, {}));
    const bool entersShop = page == VehicleShop::PageName;
    if (entersShop || (previous == VehicleShop::PageName && page == "MainMenu")) ShowFront(entersShop);  // not on the way to the bank

    const bool isDrovane = GameData::IsGame(Game::Drovane);
    if (isDrovane && !isCamLookPointsFound) return;

    if (previous == ArmoryPage) State(States::ReturningBackToOrbiting);
    if (page == ArmoryPage) {
        anglesBeforeArmory = {wantedPitch ? wantedPitch->to : camEulerAngles.x, wantedYaw ? wantedYaw->to : camEulerAngles.y, 0};
        FreezeMotion();  // otherwise the last swipe would continue after the visit
        SaveReturnDistance();
        State(States::Approaching);
    }

    // After the shop, return to the installed vehicle, which may have another size. Drovane's camera waits for OnCamParamsLoaded.
    if (previous != VehicleShop::PageName || isDrovane) return;
    const auto installed = ProfileInfo::InstalledHangarVehicle();
    if (const auto camParams = installed ? installed->object.GetFirstBelow<HangarVehicleCamParams>() : Ref<HangarVehicleCamParams>()) {
        maxCameraZoomZ = camParams->minDistanceToVehicle;
        State(States::ZoomingOut);
    }
}

void HangarCameraController::SaveReturnDistance() {
    const auto vehicle = VehicleStorage::HangarVehicleInView();
    const float nearest = vehicle && vehicle->CamParams() ? vehicle->CamParams()->minDistanceToVehicle : Depth();
    if (GameData::IsGame(Game::Drovane))
        camInitialZ = state == States::Orbiting ? -Depth() : -MiddleDepth();  // a depth in mid-flight isn't one to return to
    else
        camInitialZ = -std::min(Depth(), nearest);  // both are below 0: return to where it was, but no nearer than allowed
    Trace(Format("Saving cam initial Z pos: {0}", camInitialZ));
}

// ---- Plans

void HangarCameraController::State(States value) {
    const CamLookTransform point = CurrentCamLookTransform();
    if (value == States::Approaching || value == States::PrepForApproaching) {
        if (!point) return;  // there is nothing to fly to
        goingHome.Stop();
    }

    // In Halvren a direct path would lead through the wings, so the camera backs away first.
    if (value == States::Approaching) {
        if (GameData::IsGame(Game::Halvren) && state != States::PrepForApproaching && state != States::Approaching)
            return State(States::PrepForApproaching);
        PlanApproach(point);
    }
    if (value == state) return;
    if (value == States::ZoomingOut && state == States::ReturningBackToOrbiting)
        goingHome = Run(GoHome());  // the flight back ends early, so the rig moves home by itself
    if (value == States::ReturningBackToOrbiting) PlanReturn();
    if (value == States::PrepForApproaching) PlanPreparation(point);
    state = value;
    Trace("State: " + ToString(state));
}

void HangarCameraController::PlanPreparation(const CamLookTransform& point) {
    const Quat level = Quat::Look(ProjectOnPlane(point.Pivot()->Rotation().Forward(), Vec3::Up).Normalised());
    curDegreesDelta = Angle(object.Rotation(), level) / PREPARE_ROTATION_DURATION;
    if (curDegreesDelta < approximationTolerance) curDegreesDelta = maxDegreesDelta;  // the rig may still have to tilt
    camMaxDistDeltaZ = 12;                                                            // metres per second
    Trace("HangarCameraController.OnSwitchToPrepForApproachingState: " + point.LookTransform()->Path());
}

// Movement, rotation and depth finish at the same time.
void HangarCameraController::PlanApproach(const CamLookTransform& point) {
    const float degrees = Angle(object.Rotation(), point.LookTransform()->Rotation());
    const float metres = Distance(object.Position(), point.Pivot()->Position());
    const float seconds = Clamp(std::max(metres / maxDistanceDelta, degrees / maxDegreesDelta), minCamApproachTime, maxCamApproachTime);
    wrapperMaxDistDelta = metres / seconds;
    curDegreesDelta = degrees / seconds;
    camMaxDistDeltaZ = std::abs(Depth() + DistanceOf(point)) / seconds;
    Trace("HangarCameraController.OnSwitchToModuleApproachingState: " + point.LookTransform()->Path());
}

void HangarCameraController::PlanReturn() {
    if (camInitialZ == 0) camInitialZ = -MiddleDepth();  // the armory was opened before the model was loaded
    wrapperMaxDistDelta = Distance(object.Position(), initialPosition) / fromToOrbitApproachTime;
    camMaxDistDeltaZ = std::abs(camInitialZ + Depth()) / fromToOrbitApproachTime;
    camToDefaultUpDeltaAngles = Angle(Vec3::Up, object.Rotation().Up()) / CamMoveBackAngleFixTime();
    Trace("HangarCameraController.OnSwitchToMoveBackState()");
    const Vec3 angles = object.Rotation().EulerAngles();
    Trace(Format("transform.rotation: ({0}, {1}, {2})", angles.x, angles.y, angles.z));
}

// ---- Steps

static bool All(std::initializer_list<bool> parts) {  // this runs all of them, unlike &&
    return std::ranges::count(parts, false) == 0;
}

void HangarCameraController::Fly() {
    if (state == States::Orbiting || state == States::Still) return;
    if (state == States::ZoomingOut || state == States::ReturningBackToOrbiting) {
        if (state == States::ZoomingOut ? ZoomOutStep() : ReturnStep()) State(States::Orbiting);
        return;
    }

    const CamLookTransform point = CurrentCamLookTransform();
    if (!point) return State(States::ReturningBackToOrbiting);  // its model is gone
    if (state == States::PrepForApproaching) {
        if (All({DepthStep(PREPARE_ROTATION_ZOOM), TurnStep(point.Pivot()->Rotation())})) State(States::Approaching);
    } else if (All({TurnStep(point.LookTransform()->Rotation()), MoveStep(point.Pivot()->Position()), DepthStep(DistanceOf(point))})) {
        State(States::Still);
    }
}

bool HangarCameraController::ZoomOutStep() const {
    if (!autoMaxZoom || SameButForRounding(Depth(), MiddleDepth())) return true;
    Depth() = MoveTowards(Depth(), MiddleDepth(), camMoveToMaxZoomSpeed * Now::frameTime);
    return false;
}

bool HangarCameraController::ReturnStep() {
    const bool isHome = MoveStep(initialPosition);
    if (isHome) object.Position(initialPosition);
    return All({isHome, DepthStep(camInitialZ), RollStep()});
}

bool HangarCameraController::DepthStep(float distance) {
    if (std::abs(Depth() + distance) <= approximationTolerance) return true;
    Depth() = MoveTowards(Depth(), -distance, camMaxDistDeltaZ * Now::frameTime);
    return false;
}

bool HangarCameraController::TurnStep(Quat rotation) {
    if (Angle(object.Rotation(), rotation) <= approximationTolerance) return true;
    object.Rotation(RotateTowards(object.Rotation(), rotation, curDegreesDelta * Now::frameTime));
    camEulerAngles = object.Rotation().EulerAngles();
    return false;
}

bool HangarCameraController::MoveStep(Vec3 position) {
    const Vec3 remaining = position - object.Position();
    if (Dot(remaining, remaining) <= approximationTolerance) return true;  // the square of the distance: 0.1 m is close enough
    object.Position(MoveTowards(object.Position(), position, wrapperMaxDistDelta * Now::frameTime));
    return false;
}

bool HangarCameraController::RollStep() {
    if (std::abs(DeltaAngle(camEulerAngles.z, 0)) <= approximationTolerance) return true;
    camEulerAngles.z = MoveTowardsAngle(camEulerAngles.z, 0, camToDefaultUpDeltaAngles * Now::frameTime);
    object.Rotation(Quat::Euler(camEulerAngles));
    return false;
}
