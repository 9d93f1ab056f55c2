#include "game/training/GoalSigns.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "game/battle/course/BattleController.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GoalSigns, Component, arrow, arrowFace, goalMark, arrowPosition)

// Places the arrow just behind the camera's near clipping plane, where nothing can hide it. It is scaled down to match, so it looks as if
// it were at arrowPosition.
void GoalSigns::AttachTo(const Ref<SceneObject>& camera, bool canFly) {
    const float closer = 2 * camera->Get<Camera>()->nearest / arrowPosition.z;
    arrow->Parent(camera);
    arrow->pose = {arrowPosition * closer, {}, Vec3::One * closer};
    flies = canFly;
}

void GoalSigns::ShowPlace(Vec3 place, float radius) {
    MarkPlace(place, radius);
    ShowTurn(place);
}

void GoalSigns::ShowEnemy(VehicleController& enemy) {
    MarkEnemy(enemy);
    ShowTurn(enemy.object.Position());
}

void GoalSigns::Hide() {
    arrow->Active(false);
    goalMark->Active(false);
}

// Goes from 0 to 1 and back, to catch the eye.
static float Nudge() {
    constexpr float perSecond = 1.2f;
    return std::abs(std::sin(float(Now::time) * perSecond * std::numbers::pi_v<float>));
}

constexpr float belowPanels = 0.78f;  // of the picture's height

// The mark touches the upper edge of the place, as seen in the picture, because a flying vehicle may be on its side. Close to a large ring,
// that edge is above the picture, so the mark comes down to a visible height.
void GoalSigns::MarkPlace(Vec3 place, float radius) {
    constexpr float highest = 0.25f;  // metres above the middle of the place, for each metre of distance
    const auto camera = arrow->Parent();
    const Vec3 edge = camera->Rotation().Up() * std::min(radius, highest * Distance(place, camera->Position()));
    const bool hasRoom = camera->Get<Camera>()->WorldToViewport(place + edge).y < belowPanels;
    hasRoom ? PutMark(place + edge, /*smallest=*/0.7f) : PointUpAt(place - edge);
}

// Puts the mark above the enemy's name, at any distance.
void GoalSigns::MarkEnemy(VehicleController& enemy) {
    const float topOfName = flies ? 0.14f : 0.085f;  // of the picture's height, above the indicator's point
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 tip = camera->WorldToViewport(enemy.IndicatorPointPosition()) + Vec3::Up * topOfName;
    tip.y < belowPanels ? PutMark(camera->ViewportToWorld(tip), /*smallest=*/0.3f) : PointUpAt(enemy.object.Position());
}

// If panels would cover a mark above the place, it goes below and points up, so near to the camera that no ground hides it.
void GoalSigns::PointUpAt(Vec3 place) {
    constexpr float gap = 0.015f, beforeGround = 17;  // of the picture's height; metres from the camera
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 seen = camera->WorldToViewport(place);
    PutMark(camera->ViewportToWorld({seen.x, seen.y - gap, std::min(seen.z, beforeGround)}), /*smallest=*/0.3f, /*upwards=*/1);
}

// Puts the mark's tip there, and turns its face to the viewer.
void GoalSigns::PutMark(Vec3 tip, float smallest, float upwards) {
    constexpr float sizePerMetre = 0.018f, length = 1.8f, nudge = 0.6f;  // length and nudge of a mark of size 1
    const Vec3 toCamera = arrow->Parent()->Position() - tip, pointing = arrow->Parent()->Rotation().Up() * upwards;
    const float size = std::max(smallest, toCamera.Length() * sizePerMetre);
    goalMark->Active(true);
    goalMark->Position(tip - pointing * (size * (length + nudge * Nudge())));
    goalMark->Rotation(Quat::Look(pointing, toCamera));
    goalMark->pose.scale = Vec3::One * size;
}

// While the arrow is shown, the place has to come further into the picture. With a single margin the arrow would flicker.
bool GoalSigns::IsWellInPicture(Vec3 place) const {
    constexpr float panelWidth = 0.24f, panelHeight = 0.38f;  // fractions of the picture: panels in its upper corners, and a mark's length
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 seen = camera->WorldToViewport(place);
    const bool isUnderPanel = std::min(seen.x, 1 - seen.x) <= panelWidth && 1 - seen.y <= panelHeight;
    return !isUnderPanel && camera->Shows(place, arrow->Active() ? 0.2f : 0.08f);
}

// The arrow shows one direction at a time: left or right until the goal is ahead, and for flying vehicles up or down if that is farther. It
// keeps its direction until another is clearly better, because a goal behind the player is as near on either side. But for a goal
// in the picture, between camera and vehicle, it always shows the nearer side. Directions are relative to the vehicle, because a goal
// beside the vehicle may be below the camera.
void GoalSigns::ShowTurn(Vec3 goal) {
    constexpr float ahead = 20, behind = 120;  // degrees
    constexpr float nudge = 0.5f;
    const Vec3 seen = arrow->Parent()->World().DirectionInside(goal - BattleController::MyVehicle()->object.Position());
    const float bearing = std::atan2(seen.x, seen.z) * Degrees, aside = std::max(std::abs(seen.x), -seen.z);  // behind counts as aside
    const bool isTurning = arrow->Active() && turn.x != 0, isClimbing = arrow->Active() && turn.y != 0;

    if (std::abs(bearing) < ahead || (flies && std::abs(seen.y) > aside * (isClimbing ? 0.7f : 1.4f)))
        turn = flies ? Vec3::Up * std::copysign(1.f, seen.y) : Vec3{};
    else if (!isTurning || std::abs(bearing) < behind || arrow->Parent()->Get<Camera>()->Shows(goal, 0))
        turn = Vec3::Right * std::copysign(1.f, bearing);

    arrow->Active(turn != Vec3{} && !IsWellInPicture(goal));
    if (!arrow->Active()) return;
    arrow->pose.rotation = Quat::Look(turn, -Vec3::Forward);
    const float beside = turn.x != 0 ? 3.4f : 0;  // on the side to turn to, or in the middle of the picture
    arrowFace->pose.position = Vec3::Forward * (beside + nudge * Nudge());
}
