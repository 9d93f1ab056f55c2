#include "game/training/BattleTutorialFlights.h"

#include "engine/data/SceneClass.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/hud/panels/BattleGUI.h"

SCENE_CLASS(BattleTutorialFlights, BattleTutorial, goalAngleMoveLesson)

using Controls = GUIControlSpriteGroups;

Routine BattleTutorialFlights::Lessons() {
    co_await GreetingsCommander();
    co_await MoveLesson();
    co_await ThrottleLesson();
    co_await PickUpBonusLesson();
    co_await FireLesson();
    co_await KillEnemiesLesson();
    co_await ShowReminder();
}

void BattleTutorialFlights::SetActiveControls(bool on) {
    BattleTutorial::SetActiveControls(on);
    Controls::SetActiveSpriteGroups(Controls::ThrottleLevelSprites(), on);
    SwitchThrottle(on);
}

void BattleTutorialFlights::SwitchThrottle(bool on) {
    BattleGUI::Instance->ThrottleLevel->IsOn = on;
}

Routine BattleTutorialFlights::MoveLesson() {
    SwitchThrottle(false);
    return TeachMoving(VoiceEventKey::FlightMoveLessonJoystick);
}

Routine BattleTutorialFlights::CheckIfMoveLessonIsDone() {
    return CheckProgress(BattleLessons::move, Controls::MoveJoystickSprites(), goalAngleMoveLesson,
                         [](const Pose& before, const Pose& now) { return Angle(before.rotation, now.rotation); });
}

Routine BattleTutorialFlights::ThrottleLesson() {
    SwitchThrottle(true);
    co_await BeginLesson(BattleLessons::throttle, KeyThrottle(), VoiceEventKey::ThrottleLessonTouch);
    ShowBlinking(Controls::ThrottleLevelSprites());
    co_await CheckIfThrottleLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialFlights::CheckIfThrottleLessonIsDone() {
    return CheckProgress(BattleLessons::throttle, Controls::ThrottleLevelSprites(), goalDistanceMoveLesson,
                         [](const Pose& before, const Pose& now) {
                             return ThrottleLevel::Value > MIN_THROTTLE_LEVEL ? Distance(before.position, now.position) : 0;
                         });
}
