#include "game/training/BattleTutorial_PC_Part.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/gui/layout/StretchImageByText.h"

SCENE_CLASS(BattleTutorial_PC_Part, Component, imageStretcher, sprXPadding, battleTutorial, spr, sprAlt)

Routine BattleTutorial_PC_Part::BeginLesson(BattleLessons lesson, std::string key, VoiceEventKey voice, std::string keys,
                                            std::string otherKeys) {
    co_await battleTutorial->BeginLesson(lesson, key, voice);
    if (!keys.empty()) SetBtnsSprite(keys);
    if (!otherKeys.empty()) SetBtnsSprite(sprAlt, otherKeys);
}

Routine BattleTutorial_PC_Part::HideTutorMessage() {
    co_await battleTutorial->HideTutorMessage();
    HideBtnsSprite();
}

Routine BattleTutorial_PC_Part::MoveLesson() {
    return TeachMoving(battleTutorial->KeyMove(), VoiceEventKey::TankMoveLessonButtons, "");
}

Routine BattleTutorial_PC_Part::TeachMoving(std::string key, VoiceEventKey voice, std::string otherKeys) {
    co_await BeginLesson(BattleLessons::move, key, voice, "arrowBtns", otherKeys);
    BattleTutorial::SwitchOnMoveJoystick();  // otherwise it would stay off for players who use touch later
    co_await battleTutorial->CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}
