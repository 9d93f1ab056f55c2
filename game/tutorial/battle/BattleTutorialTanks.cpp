#include "game/tutorial/battle/BattleTutorialTanks.h"

#include <cmath>
#include <optional>

#include "engine/data/SceneClass.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/tutorial/battle/SwipeLessonAnimation.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleTutorialTanks, BattleTutorial, goalAngleTurretLesson, swipeLessonAnimation)

Routine BattleTutorialTanks::Lessons() {
    co_await GreetingsCommander();
    co_await MoveLesson();
    co_await RotateTurretLesson();
    co_await PickUpBonusLesson();
    co_await FireLesson();
    co_await KillEnemiesLesson();
    co_await ShowReminder();
}

Routine BattleTutorialTanks::RotateTurretLesson() {
    co_await BeginLesson(BattleLessons::turret, KeyTurret(), VoiceEventKey::TurretLessonTouch);
    swipeLessonAnimation->Play();
    co_await CheckIfTurretLessonIsDone();
    swipeLessonAnimation->Stop();
    co_await HideTutorMessage();
}

// To and fro doesn't add up.
Routine BattleTutorialTanks::CheckIfTurretLessonIsDone() {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) co_return;
    const Quat atFirst = vehicle->Turret()->pose.rotation;
    while (Angle(vehicle->Turret()->pose.rotation, atFirst) < goalAngleTurretLesson) co_await NextFrame;
    Accomplish(BattleLessons::turret);
    Run(SetTurretStraight());
}

// Or he would drive askew to the picture from now on. While he still turns it, it obeys him.
Routine BattleTutorialTanks::SetTurretStraight() {
    constexpr double atRest = 0.6;  // seconds
    const auto vehicle = BattleController::MyVehicle();
    for (Quat before; vehicle && !Near(before, vehicle->Turret()->pose.rotation); co_await Seconds(atRest))
        before = vehicle->Turret()->pose.rotation;
    if (vehicle) vehicle->TurretCentering = true;
}

// Straight ahead of him or aside, with nothing between.
static std::optional<Vec3> OpenPlaceNearby() {
    constexpr float tooSteep = 8;  // metres up or down
    const auto me = BattleController::MyVehicle();
    const Vec3 here = me->object.Position(), ahead = ProjectOnPlane(me->object.Rotation().Forward(), Vec3::Up).Normalised();
    NavigationPath path;
    for (const float distance : {40.f, 30.f, 50.f, 20.f})
        for (const float aside : {20.f, -20.f, 45.f, -45.f, 75.f, -75.f, 110.f, -110.f, 150.f, -150.f}) {
            const Vec3 place = here + Quat::Euler(0, aside, 0) * ahead * distance;
            if (!Navigation::FindPath(here, place, Navigation::AllAreas, path) || path.corners.size() != 2) continue;
            const Vec3 end = path.corners.back();
            const bool isThere = path.status == NavigationPath::Status::Complete && std::abs(end.y - here.y) < tooSteep;
            const auto ground = Physics::Ray(end + Vec3::Up * 2, -Vec3::Up, 4, BattleController::TerrainLayerMask());
            if (isThere && ground) return ground.point;
        }
    return {};
}

// Chance has put them far away, or into a yard. The first one that he is to fetch comes to him.
std::vector<Ref<SceneObject>> BattleTutorialTanks::BonusesToPickUp() {
    const auto all = BattleTutorial::BonusesToPickUp();
    if (offeredBonus || all.empty()) return all;
    const auto place = OpenPlaceNearby();
    if (!place) return all;
    offeredBonus = all.front();
    offeredBonus->Position(*place);
    return {offeredBonus};
}
