// The flow of the tutorial, its messages and its hints. The lessons themselves are in BattleTutorialLessons.cpp.

#include "game/training/BattleTutorial.h"

#include <utility>

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/Input.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/training/BattleTutorial_PC_Part.h"
#include "game/training/GoalSigns.h"
#include "game/training/SkipLessonButton.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(BattleTutorial, Component, goalDistanceMoveLesson, goalShoots, goalBotKills, delayBetweenLessons, anchors, signs, emersion,
            lblTutorMessage, skipLessonButton, battleTutorial_PC_Part, mainCharacterTexture, Skip)

using Controls = GUIControlSpriteGroups;

// ---- Its flow

void BattleTutorial::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::BattleEnd, this, &BattleTutorial::OnBattleEnd);
    Dispatcher::Subscribe(EventId::TankKilled, this, &BattleTutorial::CountBotKills);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &BattleTutorial::OnStatTableChangeVisibility);
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibility, this, &BattleTutorial::OnStatTableChangeVisibility);
    Dispatcher::Subscribe(EventId::OnExitToHangar, this, &BattleTutorial::Complete);
    SetupCharacterTexture();

    constexpr int afterTheControls = Dispatcher::LATE_PRIORITY;
    if (BattleGUI::IsInitialized)
        Init();
    else
        Dispatcher::Subscribe(EventId::BattleGUIIntialized, this, &BattleTutorial::Init, afterTheControls);
}

void BattleTutorial::Init() {
    for (const auto& anchor : anchors) anchor->camera = GameData::CurSceneGuiCamera();
    Controls::SetActiveSpriteGroups(Controls::Everything(), false);
    SetActiveControls(false);
    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = false;  // while it is, IsBattleTutorial changes the battle's rules
    Run(Tutorial());
}

// Both sets of lessons run as part of this routine, so that skipping and the end of the battle stop them, too.
Routine BattleTutorial::Tutorial() {
    const bool byKeyboard = battleTutorial_PC_Part && !BattleGUI::IsTargetPlatformForShowingJoysticks();
    co_await (byKeyboard ? battleTutorial_PC_Part->Lessons() : Lessons());
    Complete();
    BattleController::EndBattle(BattleController::EndBattleCause::FinishedTutorial);
}

void BattleTutorial::Skip() {
    StopRoutines();
    shownAt = 0;  // the player doesn't want to read the message
    Run(Skipping());
}

// The tutorial counts as done when the player leaves for the hangar.
Routine BattleTutorial::Skipping() {
    Dispatcher::Send(EventId::BattleTutorialSkipping);
    signs->Hide();
    if (TutorMessageVisible) co_await HideTutorMessage();
    BattleController::EndBattle(BattleController::EndBattleCause::FinishedTutorial);
}

void BattleTutorial::OnBattleEnd() {
    StopRoutines();
    signs->Hide();
    Realtime().OfflineMode(false);  // HangarController turned it on for the tutorial
}

// Saved at once: players who close the game before the hangar has loaded would otherwise have to repeat all lessons. The next hangar greets
// the player as if the game had just started.
void BattleTutorial::Complete() {
    if (!std::exchange(ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial], true)) ProfileInfo::SaveToServer();
    Realtime().OfflineMode(false);
    BattleStatisticsManager::BattleStats()[BattleCounter::ProperEndBattle] = 1;
    HangarVisit::HangarReenter();
}

bool BattleTutorial::IsCompleted() {
    return ProfileInfo::IsBattleTutorialCompleted();
}

void BattleTutorial::CurrentBattleLesson(BattleLessons lesson) {
    currentBattleLesson = lesson;
    FlightController::lastLessonWasFire = lesson == BattleLessons::fire;  // the map's edge then turns nobody back
    Dispatcher::Send(EventId::BattleLessonStarted, EventInfo_I(lesson));
}

Routine BattleTutorial::BeginLesson(BattleLessons lesson, std::string key, VoiceEventKey voice) {
    CurrentBattleLesson(lesson);
    co_await ShowTutorMessage(key, voice);
}

void BattleTutorial::Accomplish(BattleLessons lesson, const Sprites& control) {
    StopBlinkingRoutines();
    MiscTools::SetSpritesAlpha(control, 1);
    Dispatcher::Send(EventId::BattleLessonAccomplished, EventInfo_I(lesson));
}

// ---- Messages

void BattleTutorial::SetupCharacterTexture() {
    if (!mainCharacterTexture || !Edition::Current().looks.hasRussianTutor) return;
    const bool isRussian = Localizer::Language() == Localizer::LocalizationLanguage::Russian;
    mainCharacterTexture->SetTexture(isRussian ? "tutorCharacter_battle" : "tutorCharacterMan_battle");
}

Routine BattleTutorial::ShowTutorMessage(std::string key, VoiceEventKey voice) {
    co_await Seconds(delayBetweenLessons);
    SetTutorialMessage(key, voice);
}

void BattleTutorial::SetTutorialMessage(const std::string& key, VoiceEventKey voice) {
    TutorMessageVisible = true;
    shownAt = Now::time;
    lblTutorMessage->text = Localizer::GetText(key);
    SetAnimationDirection(AnimDirections::straight);
    emersion->Play();
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(voice));
}

// Players who do the task at once still get time to read the message.
Routine BattleTutorial::HideTutorMessage() {
    constexpr double longEnoughToRead = 3;
    co_await Seconds(shownAt + longEnoughToRead - Now::time);
    TutorMessageVisible = false;
    SetAnimationDirection(AnimDirections::reversed);
    emersion->Play();
    co_await Seconds(emersion->clip->length);
}

// A clip that is played backwards starts at its end.
void BattleTutorial::SetAnimationDirection(AnimDirections direction) {
    emersion->speed = direction == AnimDirections::straight ? 1 : -1;
}

// Windows report that they open and close more than once, and not in pairs. So what counts is whether one is open now.
void BattleTutorial::OnStatTableChangeVisibility() {
    if (isOutOfView == BattleGUI::IsWindowOnScreen()) return;
    isOutOfView = !isOutOfView;
    const Vec3 way = isOutOfView ? HIDE_OFFSET : -HIDE_OFFSET;
    lblTutorMessage->object.Parent()->pose.position += way;
    if (skipLessonButton) skipLessonButton->object.pose.position += way;
}

// ---- Controls

void BattleTutorial::SetActiveControls(bool on) {
    Controls::SetActiveSpriteGroups(Controls::UpDownJoystickSprites(), on);
    SwitchJoysticks(on);
    BattleController::MyVehicle()->PrimaryFireIsOn = on;
}

// A stick that is switched off writes nothing. Its axes are set to 0, otherwise its last values would go on steering.
void BattleTutorial::SwitchJoysticks(bool on) {
    for (const auto& joystick : JoystickManager::Instance->joysticks) {
        joystick->IsOn = on;
        if (const auto touchController = Bravik::Input::TouchController(); touchController && !on)
            for (const std::string& axis : {joystick->horizontalAxisKey, joystick->verticalAxisKey}) touchController->SetAxisValue(axis, 0);
    }
}

void BattleTutorial::SwitchOnMoveJoystick() {
    JoystickManager::Instance->joysticks.at(0)->IsOn = true;
}

void BattleTutorial::AllowPrimaryFire() {
    BattleController::MyVehicle()->PrimaryFireIsOn = true;
    Controls::SetActiveSpriteGroups(Controls::GunSightCircleSprites(), true);
}

void BattleTutorial::ShowBlinking(const Sprites& control) {
    Controls::SetActiveSpriteGroups(control, true);
    InitBlinkingRoutines(control, BlinkingMode::hard);
}

void BattleTutorial::InitBlinkingRoutines(const Sprites& sprites, BlinkingMode mode) {
    blinkingRoutines.clear();
    for (const Ref<FlatRenderer> sprite : sprites)
        blinkingRoutines.push_back(Run(mode == BlinkingMode::smooth ? MiscTools::FadingRoutine(sprite, FADING_INTERVAL, 0)
                                                                    : MiscTools::BlinkingRoutine(sprite, BLINKING_INTERVAL)));
}

void BattleTutorial::StopBlinkingRoutines() {
    for (const Routine& routine : blinkingRoutines) routine.Stop();
}
