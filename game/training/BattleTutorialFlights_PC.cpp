#include "game/training/BattleTutorialFlights_PC.h"

#include "engine/data/SceneClass.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/training/BattleTutorialFlights.h"

SCENE_CLASS(BattleTutorialFlights_PC, BattleTutorial_PC_Part)

void BattleTutorialFlights_PC::BeforeFirstFrame() {
    BattleTutorial_PC_Part::BeforeFirstFrame();
    battleTutorialFlights = battleTutorial.As<BattleTutorialFlights>();
}

Routine BattleTutorialFlights_PC::Lessons() {
    co_await battleTutorial->GreetingsCommander();
    co_await MoveLesson();
    co_await ThrottleLesson();
    co_await battleTutorial->PickUpBonusLesson();
    co_await FireLesson();
    co_await battleTutorial->KillEnemiesLesson();
    co_await battleTutorial->ShowReminder();
}

Routine BattleTutorialFlights_PC::TeachThrottle(std::string throttleKeys, BattleTutorial::Sprites slider) {
    BattleTutorialFlights::SwitchThrottle(true);
    co_await BeginLesson(BattleLessons::throttle, KeyThrottle(), VoiceEventKey::ThrottleLessonButtons, /*keys=*/"",
                         /*otherKeys=*/throttleKeys);
    battleTutorial->ShowBlinking(slider);
    co_await battleTutorialFlights->CheckIfThrottleLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialFlights_PC::FireLesson() {
    // The voice says "Press the fire button", here as on touch screens.
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::FireLessonJoystick, /*keys=*/"", /*otherKeys=*/"spaceBtn");
    battleTutorial->ShowBlinking(GUIControlSpriteGroups::PrimaryFireBtnSprites());
    BattleTutorial::AllowPrimaryFire();
    co_await battleTutorial->CheckIfFireLessonIsDone();
    co_await HideTutorMessage();
}
