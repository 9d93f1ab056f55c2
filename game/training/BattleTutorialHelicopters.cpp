#include "game/training/BattleTutorialHelicopters.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleTutorialHelicopters, BattleTutorial, goalIRCM, goalDistanceUpDownLesson)

using Controls = GUIControlSpriteGroups;

static const BattleTutorial::Sprites& UpDownControl() {
    return ProfileInfo::isSliderControl ? Controls::ThrottleLevelSprites() : Controls::UpDownJoystickSprites();
}

Routine BattleTutorialHelicopters::Lessons() {
    co_await GreetingsCommander();
    co_await MoveLesson();
    co_await UpDownLesson();
    co_await PickUpBonusLesson();
    co_await FireLesson();
    co_await UsingDefenceLesson();
    co_await KillEnemiesLesson();
    co_await ShowReminder();
}

void BattleTutorialHelicopters::SetActiveControls(bool on) {
    BattleTutorial::SetActiveControls(on);
    BattleController::MyVehicle()->SecondaryFireIsOn = on;
}

// ---- Climbing and sinking

Routine BattleTutorialHelicopters::UpDownLesson() {
    co_await BeginLesson(BattleLessons::upDown, KeyUpDown(), VoiceEventKey::HelicopterUpDownLessonJoystick);
    ShowBlinking(UpDownControl());
    SwitchOnUpDownJoystick();
    co_await CheckIfUpDownLessonIsDone();
    co_await HideTutorMessage();
}

// The throttle, which some players use instead, is never switched off.
void BattleTutorialHelicopters::SwitchOnUpDownJoystick() {
    JoystickManager::Instance->joysticks.at(1)->IsOn = true;
}

Routine BattleTutorialHelicopters::CheckIfUpDownLessonIsDone() {
    return CheckProgress(BattleLessons::upDown, UpDownControl(), goalDistanceUpDownLesson,
                         [](const Pose& before, const Pose& now) { return std::abs(now.position.y - before.position.y); });
}

// ---- Flares

Routine BattleTutorialHelicopters::UsingDefenceLesson() {
    co_await BeginLesson(BattleLessons::useDefense, KeyUseDefense(), VoiceEventKey::UsingDefenceLessonJoystick);
    ShowBlinking(Controls::SecondaryFireBntSprites());
    AllowFlares();
    co_await CheckIfDefenceLessonIsDone();
    co_await HideTutorMessage();
}

// No missile is coming, so the button for flares shows no alarm.
void BattleTutorialHelicopters::AllowFlares() {
    BattleController::MyVehicle()->SecondaryFireIsOn = true;
    Dispatcher::Send(EventId::IRCMLaunchRequired, EventInfo_B(false));
}

Routine BattleTutorialHelicopters::CheckIfDefenceLessonIsDone() {
    return CheckCounter(BattleLessons::useDefense, Controls::SecondaryFireBntSprites(), BattleCounter::Shoots_IRCM, goalIRCM);
}
