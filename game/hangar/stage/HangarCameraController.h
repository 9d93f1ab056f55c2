#pragma once

#include <cmath>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Rect.h"
#include "game/hangar/stage/CameraLookPoints.h"

class Camera;
class HangarVehicleCamParams;
class ObjectRenderer;
struct Touch;

// Moves the hangar's camera. It orbits the vehicle, by itself or by the player's touch, and flies to the module that is selected in the
// armory. This component is on a rig at the vehicle's place. The camera is a child of the rig and looks at it. Its local z is called the
// depth, and is below 0.
class HangarCameraController : public Component {
public:
    // PrepForApproaching: the camera first backs away from the vehicle, only in Halvren. ZoomingOut: to its usual distance from a new
    // vehicle. Still: at the module.
    INNER_ENUM(States, Orbiting, PrepForApproaching, Approaching, ZoomingOut, ReturningBackToOrbiting, Still)
    static constexpr float PREPARE_ROTATION_ZOOM = 18, PREPARE_ROTATION_DURATION = 1.5f;  // metres, seconds

    static inline Ref<HangarCameraController> Instance;

    Ref<Camera> cam;
    bool logEnabled = false;

    // ---- The orbit
    float minXAngle = 0, maxXAngle = 87;                          // degrees above the vehicle
    float defaultRotationSpeedX = 0, defaultRotationSpeedY = 10;  // degrees per second; a swipe slows down to these
    // The farthest and the nearest depth. Zooming works only if the first is lower than the second, so a scene must set them.
    float minCameraZoomZ = -5, maxCameraZoomZ = -8;
    bool autoMaxZoom = true;                                        // for a new vehicle, the camera moves to the middle of this range
    float camMoveToMaxZoomSpeed = 3, camMoveToMaxZoomDelay = 0.2f;  // metres per second, and the delay in seconds
    float dafaultCameraZoomZMKN = 0;                                // the initial depth; 0: as in the scene
    float maxYPositionMKNPrem = INFINITY;                           // the roof of the VIP hangar; above it, the camera moves closer
    float zoomSpeedPC = 300;  // metres per second; only used above that roof, where the camera moves closer at 1/20 of this

    // ---- Flights
    float maxDegreesDelta = 40, maxDistanceDelta = 5;      // usual speeds, in degrees and metres per second
    float minCamApproachTime = 1, maxCamApproachTime = 3;  // the shortest and longest duration of a flight to a module, in seconds
    float fromToOrbitApproachTime = 2;                     // the duration of the flight back, in seconds
    float approximationTolerance = 0.01f;                  // a target counts as reached within this distance or angle

    // ---- Touches on these panels, on the right panel and on the leaderboard don't turn the camera. All are optional
    Ref<ObjectRenderer> cachedTopGuiPanelRenderer;
    std::vector<Ref<ObjectRenderer>> cachedBottomPanelsRenderers;

    States State() const { return state; }
    void State(States value);
    CamLookTransform CurrentCamLookTransform() const;  // of the module that the armory shows
    static bool CanControlCam();                       // whether the player may turn it on this page; true if there are no pages
    static bool CanRotateCam();                        // whether it may turn by itself; also true if there are no pages

    const Vec3& InitialPosition() const { return initialPosition; }                // of the rig, which is the centre of the orbit
    float CamMoveBackAngleFixTime() const { return fromToOrbitApproachTime / 2; }  // seconds until the rig is level on the way back

    void Zoom(float speed);  // for one frame; above 0, it moves away from the vehicle
    void FreezeMotion() { rotationSpeedX = rotationSpeedY = 0; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrameLate() override;

    // Spare: nothing calls these.
    bool IsCamZoomRestored() const;
    bool IsCamWrapperPosRestored() const;
    void SetRotationSpeedX(float value) { rotationSpeedX = -value; }

private:
    struct Turn {
        float to, speed;  // degrees, degrees per second
    };

    float& Depth() const;
    float MiddleDepth() const { return (minCameraZoomZ + maxCameraZoomZ) / 2; }
    void Trace(const std::string& text) const;

    void Control();
    void Swipe(const Touch& finger);
    void Pinch(const Touch& first, const Touch& second);
    void Rotate();
    void SetZoomRange();
    void OnTouchableAreaChanged() { isTouchableAreaStale = true; }
    void MeasureTouchableArea();

    // HangarCameraControllerMoves.cpp
    void ShowFront(bool inShop);
    void TurnBack(Vec3 angles);
    void OnVehicleSelected(int id);
    void OnCamParamsLoaded(Ref<HangarVehicleCamParams> camParams);
    void FindLookPoints();
    void OnModuleSelected();
    void OnPageChange(std::string previous, std::string page);
    void SaveReturnDistance();
    Routine ZoomOutSoon();
    Routine GoHome();

    void PlanPreparation(const CamLookTransform& point);
    void PlanApproach(const CamLookTransform& point);
    void PlanReturn();
    void Fly();
    bool ZoomOutStep() const;  // each step returns true if the camera was already at its target
    bool ReturnStep();
    bool DepthStep(float distance);
    bool TurnStep(Quat rotation);
    bool MoveStep(Vec3 position);
    bool RollStep();

    States state = States::Orbiting;
    float rotationSpeedX = 0, rotationSpeedY = 0;
    Vec3 camEulerAngles, initialPosition;  // of the rig
    float initialYaw = 0, initialCamEulerAnglesZ = 0;
    std::optional<Turn> wantedPitch, wantedYaw;  // until they are reached or the player turns the camera
    std::optional<Vec3> anglesBeforeArmory;
    int vehicleInShop = 0;  // the last one selected there
    Rect touchableArea;     // pixels
    bool isTouchableAreaStale = false;

    std::map<ModuleType, CamLookTransform> camLookTransforms;
    bool isCamLookPointsFound = false;
    double lastModuleClickedTime = 0;
    float camInitialZ = 0;  // the distance to return to, above 0; 0: not known yet
    // The flight's speeds: of the rig's movement and rotation, of the camera's depth, and of the rig's return to level.
    float wrapperMaxDistDelta = 0, curDegreesDelta = 0, camMaxDistDeltaZ = 0, camToDefaultUpDeltaAngles = 0;
    Routine goingHome;
};
