#include "game/training/BattleTutorialHelicopters_PC.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "engine/sprites/BaseSprite.h"
#include "game/gui/layout/StretchImageByText.h"

SCENE_CLASS(BattleTutorialHelicopters_PC, BattleTutorialHelicopters, imageStretcher, sprXPadding, spr)

// Spare: the key A fits the message's frame to its text, which the frame also does by itself.
void BattleTutorialHelicopters_PC::EachFrame() {
    if (RawInput::Pressed(Key::A)) imageStretcher->StretchImage();
}

Routine BattleTutorialHelicopters_PC::HideTutorMessage() {
    co_await BattleTutorialHelicopters::HideTutorMessage();
    HideBtnsSprite();
}

Routine BattleTutorialHelicopters_PC::MoveLesson() {
    co_await BeginLesson(BattleLessons::move, KeyMove(), VoiceEventKey::HelicopterMoveLessonButtons);
    SetBtnsSprite("arrowBtns");
    SwitchOnMoveJoystick();  // otherwise it would stay off for players who use touch later
    co_await CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialHelicopters_PC::UpDownLesson() {
    co_await BeginLesson(BattleLessons::upDown, KeyUpDown(), VoiceEventKey::HelicopterUpDownLessonButtons);
    SetBtnsSprite("wasdBtns");
    SwitchOnUpDownJoystick();
    co_await CheckIfUpDownLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialHelicopters_PC::FireLesson() {
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::FireLessonButtons);
    SetBtnsSprite("spaceBtn");
    AllowPrimaryFire();
    co_await CheckIfFireLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorialHelicopters_PC::UsingDefenceLesson() {
    co_await BeginLesson(BattleLessons::useDefense, KeyUseDefense(), VoiceEventKey::UsingDefenceLessonButtons);
    SetBtnsSprite("enterBtn");
    AllowFlares();
    co_await CheckIfDefenceLessonIsDone();
    co_await HideTutorMessage();
}
