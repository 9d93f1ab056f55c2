// The tutorial's course, its messages and its hints. The lessons themselves are in BattleTutorialLessons.cpp.

#include "game/tutorial/battle/BattleTutorial.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/drawing/Camera.h"
#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/sprites/CameraAnchor.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hud/cameras/FlightCameraController.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/controls/Input.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/texts/Localizer.h"
#include "game/tutorial/battle/BattleTutorial_PC_Part.h"
#include "game/tutorial/battle/SkipLessonButton.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleTutorial, Component, goalDistanceMoveLesson, goalShoots, goalBotKills, delayBetweenLessons, anchors, arrow, arrowFace,
            goalMark, emersion, lblTutorMessage, skipLessonButton, battleTutorial_PC_Part, mainCharacterTexture, Skip)

using Controls = GUIControlSpriteGroups;

// ---- Its course

void BattleTutorial::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::BattleEnd, {this, &BattleTutorial::OnBattleEnd});
    Dispatcher::Subscribe(EventId::TankKilled, {this, &BattleTutorial::CountBotKills});
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, {this, &BattleTutorial::OnStatTableChangeVisibility});
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibility, {this, &BattleTutorial::OnStatTableChangeVisibility});
    Dispatcher::Subscribe(EventId::OnExitToHangar, {this, &BattleTutorial::Complete});
    SetupCharacterTexture();

    constexpr int afterTheControls = 4;
    if (BattleGUI::IsInitialized)
        Init();
    else
        Dispatcher::Subscribe(EventId::BattleGUIIntialized, {this, &BattleTutorial::Init}, afterTheControls);
}

void BattleTutorial::Init() {
    for (const auto& anchor : anchors) anchor->camera = GameData::CurSceneGuiCamera();
    Controls::SetActiveSpriteGroups(Controls::Everything(), false);
    SetActiveControls(false);
    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = false;
    Run(Tutorial());
}

// The keyboard's lessons run in place too, so that skipping and the battle's end stop whichever is under way.
Routine BattleTutorial::Tutorial() {
    const bool byKeyboard = battleTutorial_PC_Part && !BattleGUI::IsTargetPlatformForShowingJoysticks();
    co_await (byKeyboard ? battleTutorial_PC_Part->Lessons() : Lessons());
    Complete();
    BattleController::EndBattle(BattleController::EndBattleCause::FinishedTutorial);
}

void BattleTutorial::Skip() {
    StopRoutines();
    shownAt = 0;  // he doesn't want to read it
    Run(Skipping());
}

// It counts as done when he leaves for the hangar.
Routine BattleTutorial::Skipping() {
    Dispatcher::Send(EventId::BattleTutorialSkipping);
    HideArrow();
    if (TutorMessageVisible) co_await HideTutorMessage();
    BattleController::EndBattle(BattleController::EndBattleCause::FinishedTutorial);
}

void BattleTutorial::OnBattleEnd() {
    StopRoutines();
    HideArrow();
    Realtime().OfflineMode(false);
}

// It is saved at once: who closes the game before the hangar has loaded would have to take all lessons again. The next hangar greets him
// as if the game had just started.
void BattleTutorial::Complete() {
    if (!std::exchange(ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial], true)) ProfileInfo::SaveToServer();
    Realtime().OfflineMode(false);
    BattleStatisticsManager::BattleStats()["ProperEndBattle"] = 1;
    HangarController::HangarReenter();
}

bool BattleTutorial::IsCompleted() {
    return ProfileInfo::IsBattleTutorialCompleted();
}

void BattleTutorial::CurrentBattleLesson(BattleLessons lesson) {
    currentBattleLesson = lesson;
    Dispatcher::Send(EventId::BattleLessonStarted, EventInfo_I(static_cast<int>(lesson)));
}

Routine BattleTutorial::BeginLesson(BattleLessons lesson, std::string key, VoiceEventKey voice) {
    CurrentBattleLesson(lesson);
    co_await ShowTutorMessage(key, voice);
}

void BattleTutorial::Accomplish(BattleLessons lesson, const Sprites& control) {
    StopBlinkingRoutines();
    MiscTools::SetSpritesAlpha(control, 1);
    Dispatcher::Send(EventId::BattleLessonAccomplished, EventInfo_I(static_cast<int>(lesson)));
}

// ---- Messages

void BattleTutorial::SetupCharacterTexture() {
    if (!mainCharacterTexture || !GameData::IsGame(Game::Yselle | Game::Nortage | Game::Kestrane | Game::Halvren)) return;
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
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(static_cast<int>(voice)));
}

// Who does at once what he is told can still read what it was.
Routine BattleTutorial::HideTutorMessage() {
    constexpr double longEnoughToRead = 3;
    co_await Seconds(shownAt + longEnoughToRead - Now::time);
    TutorMessageVisible = false;
    SetAnimationDirection(AnimDirections::reversed);
    emersion->Play();
    co_await Seconds(emersion->clip->length);
}

// A clip that plays backwards begins at its end.
void BattleTutorial::SetAnimationDirection(AnimDirections direction) {
    emersion->speed = direction == AnimDirections::straight ? 1 : -1;
}

// Windows tell their coming and going more than once, and not in pairs. So what counts is whether one is open now.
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

// A stick that is off writes nothing, so what it wrote last would go on steering.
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

// ---- The way to the goal
// Two signs, one for each thing: the mark stands where he is to go or to shoot, and chevrons tell which way to turn while that is out of
// his picture.

Vec3 BattleTutorial::ArrowPosition() {
    if (GameData::IsGame(Game::Halvren | Game::Kestrane)) return {0, 2.1f, 9};  // a slow plane's camera brings it nearer to the message
    if (GameData::IsGame(Game::Yselle | Game::Nortage)) return {0, 3, 9};
    if (GameData::IsGame(Game::Pemzik)) return {0, 2.75f, 9};
    if (GameData::IsGame(Game::Orvalis | Game::Morkane)) return {0, 2.85f, 10};
    return {0, 3.5f, 9};
}

void BattleTutorial::SetUpArrow() {
    HangArrowBelow(&BattleCamera::Instance->object);
}

void BattleTutorial::HangArrowBelowFlightCamera() {
    flies = true;
    HangArrowBelow(&FlightCameraController::FlightCamInstance->object.GetFirstBelow<Camera>()->object);
}

// Just behind the nearest plane that the camera draws, where nothing can hide it. As it is so much smaller there, it looks as it would
// at ArrowPosition, or below the message where that would cover it.
void BattleTutorial::HangArrowBelow(const Ref<SceneObject>& camera) {
    constexpr float belowMessage = 0.3f;  // metres up for each metre ahead
    Vec3 place = ArrowPosition();
    place.y = std::min(place.y, belowMessage * place.z);
    const float closer = 2 * camera->Get<Camera>()->nearest / place.z;
    arrow->Parent(camera);
    arrow->pose = {place * closer, {}, Vec3::One * closer};
}

Ref<SceneObject> BattleTutorial::ArrowTarget() const {
    if (bonusFindingRoutine.Running() && closestBonus) return &closestBonus->object;
    return enemyFindingRoutine.Running() ? closestEnemy : nullptr;
}

void BattleTutorial::PointAtTarget() {
    constexpr float overGround = 1.4f;  // metres
    const auto target = ArrowTarget();
    if (!target) return HideArrow();
    const Vec3 goal = nextCorner.value_or(target->Position());
    if (nextCorner)
        MarkPlace(goal, overGround);
    else if (target == closestEnemy)
        MarkEnemy(*target->Get<VehicleController>());
    else
        MarkPlace(goal, target->Get<Collider>()->Bounds().Size().y / 2);
    ShowTurn(goal);
}

void BattleTutorial::HideArrow() {
    arrow->Active(false);
    goalMark->Active(false);
}

// 0 to 1 and back, for what should catch the eye.
static float Nudge() {
    constexpr float perSecond = 1.2f;
    return std::abs(std::sin(static_cast<float>(Now::time) * perSecond * std::numbers::pi_v<float>));
}

constexpr float belowPanels = 0.78f;  // of the picture's height

// Over its edge as he sees it: who flies may lie on his side. The edge of a ring right before him is out of the picture.
void BattleTutorial::MarkPlace(Vec3 place, float radius) {
    constexpr float highest = 0.25f;  // metres for each metre to the place
    const auto camera = arrow->Parent();
    const Vec3 edge = camera->Rotation().Up() * std::min(radius, highest * Distance(place, camera->Position()));
    camera->Get<Camera>()->WorldToViewport(place + edge).y < belowPanels ? PutMark(place + edge, 0.7f) : PointUpAt(place - edge);
}

// Above his name, however far he is.
void BattleTutorial::MarkEnemy(VehicleController& enemy) {
    const float topOfName = flies ? 0.14f : 0.085f;  // of the picture's height, above his indicator's point
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 tip = camera->WorldToViewport(enemy.IndicatorPointPosition()) + Vec3::Up * topOfName;
    tip.y < belowPanels ? PutMark(camera->ViewportToWorld(tip), 0.3f) : PointUpAt(enemy.object.Position());
}

// Where panels would cover the mark above something, it points up from below, before the ground.
void BattleTutorial::PointUpAt(Vec3 place) {
    constexpr float gap = 0.015f, beforeGround = 17;  // of the picture's height; metres from the camera
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 seen = camera->WorldToViewport(place);
    PutMark(camera->ViewportToWorld({seen.x, seen.y - gap, std::min(seen.z, beforeGround)}), 0.3f, 1);
}

// With its tip there, and its face to the viewer.
void BattleTutorial::PutMark(Vec3 tip, float smallest, float upwards) {
    constexpr float sizePerMetre = 0.018f, length = 1.8f, nudge = 0.6f;
    const Vec3 toCamera = arrow->Parent()->Position() - tip, pointing = arrow->Parent()->Rotation().Up() * upwards;
    const float size = std::max(smallest, toCamera.Length() * sizePerMetre);
    goalMark->Active(true);
    goalMark->Position(tip - pointing * (size * (length + nudge * Nudge())));
    goalMark->Rotation(Quat::Look(pointing, toCamera));
    goalMark->pose.scale = Vec3::One * size;
}

// Its margins differ, so that nothing flickers at them.
bool BattleTutorial::IsWellInPicture(Vec3 place) const {
    constexpr float panelWidth = 0.24f, panelHeight = 0.38f;  // shares of the picture: what covers its upper corners, and a mark's length
    const auto camera = arrow->Parent()->Get<Camera>();
    const Vec3 seen = camera->WorldToViewport(place);
    const bool isUnderPanel = std::min(seen.x, 1 - seen.x) <= panelWidth && 1 - seen.y <= panelHeight;
    return !isUnderPanel && camera->Shows(place, arrow->Active() ? 0.2f : 0.08f);
}

// The chevrons mean one key at a time: left or right until the goal lies ahead, and for who flies up or down where that is the greater way.
// He goes on as he has begun until another way is clearly better: what is behind him is as near by either side. The way is the vehicle's,
// as what lies beside that may be below the camera.
void BattleTutorial::ShowTurn(Vec3 goal) {
    constexpr float ahead = 20, behind = 120;  // degrees
    constexpr float nudge = 0.5f;
    const Vec3 seen = arrow->Parent()->World().DirectionInside(goal - BattleController::MyVehicle()->object.Position());
    const float bearing = std::atan2(seen.x, seen.z) * Degrees, aside = std::max(std::abs(seen.x), -seen.z);
    const bool isTurning = arrow->Active() && turn.x != 0, isClimbing = arrow->Active() && turn.y != 0;

    if (std::abs(bearing) < ahead || (flies && std::abs(seen.y) > aside * (isClimbing ? 0.7f : 1.4f)))
        turn = flies ? Vec3::Up * std::copysign(1.f, seen.y) : Vec3{};
    else if (!isTurning || std::abs(bearing) < behind)
        turn = Vec3::Right * std::copysign(1.f, bearing);

    arrow->Active(turn != Vec3{} && !IsWellInPicture(goal));
    if (!arrow->Active()) return;
    arrow->pose.rotation = Quat::Look(turn, -Vec3::Forward);
    const float beside = turn.x != 0 ? 3.4f : 0;  // on the side to which he is to turn, or in the picture's middle
    arrowFace->pose.position = Vec3::Forward * (beside + nudge * Nudge());
}
