#include "game/training/BattleTutorialTanks_PC.h"

#include "engine/data/SceneClass.h"
#include "game/training/BattleTutorialTanks.h"

SCENE_CLASS(BattleTutorialTanks_PC, BattleTutorial_PC_Part)

void BattleTutorialTanks_PC::BeforeFirstFrame() {
    BattleTutorial_PC_Part::BeforeFirstFrame();
    battleTutorialTanks = battleTutorial.As<BattleTutorialTanks>();
}

Routine BattleTutorialTanks_PC::Lessons() {
    co_await battleTutorial->GreetingsCommander();
    co_await MoveLesson();
    co_await RotateTurretLesson();
    co_await battleTutorial->PickUpBonusLesson();
    co_await FireLesson();
    co_await battleTutorial->KillEnemiesLesson();
    co_await battleTutorial->ShowReminder();
}

Routine BattleTutorialTanks_PC::RotateTurretLesson() {
    co_await BeginLesson(BattleLessons::turret, KeyTurret(), VoiceEventKey::TurretLessonButtons, /*keys=*/"qeBtns", /*otherKeys=*/"zxBtns");
    co_await battleTutorialTanks->CheckIfTurretLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialTanks_PC::FireLesson() {
    // A single key has its picture in the second place.
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::FireLessonButtons, /*keys=*/"", /*otherKeys=*/"spaceBtn");
    BattleTutorial::AllowPrimaryFire();
    co_await battleTutorial->CheckIfFireLessonIsDone();
    co_await HideTutorMessage();
}
