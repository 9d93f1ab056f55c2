#include "game/training/BattleTutorialTanks.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/training/SwipeLessonAnimation.h"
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

// Measures the angle from where the turret pointed at first, so turning it to and fro doesn't add up.
Routine BattleTutorialTanks::CheckIfTurretLessonIsDone() {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) co_return;
    const Quat atFirst = vehicle->Turret()->pose.rotation;
    while (Angle(vehicle->Turret()->pose.rotation, atFirst) < goalAngleTurretLesson) co_await NextFrame;
    Accomplish(BattleLessons::turret);
    Run(SetTurretStraight());
}

// With a turned turret, the tank would drive at an angle to the picture from now on. So the turret turns back once the player has
// stopped turning it.
Routine BattleTutorialTanks::SetTurretStraight() {
    constexpr double atRest = 0.6;  // seconds
    const auto vehicle = BattleController::MyVehicle();
    // `before` starts as straight ahead, so a turret that is already straight needs no wait.
    for (Quat before; vehicle && !Near(before, vehicle->Turret()->pose.rotation); co_await Seconds(atRest))
        before = vehicle->Turret()->pose.rotation;
    if (vehicle) vehicle->TurretCentering = true;  // ends by itself once it is straight, or when the player turns it
}
