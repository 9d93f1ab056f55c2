#include "game/training/BattleTutorialAircrafts_PC.h"

#include "engine/data/SceneClass.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/training/BattleTutorialAircrafts.h"

SCENE_CLASS(BattleTutorialAircrafts_PC, BattleTutorialFlights_PC)

void BattleTutorialAircrafts_PC::BeforeFirstFrame() {
    BattleTutorialFlights_PC::BeforeFirstFrame();
    battleTutorialAircrafts = battleTutorial.As<BattleTutorialAircrafts>();
}

Routine BattleTutorialAircrafts_PC::ThrottleLesson() {
    return TeachThrottle("wsBtns", GUIControlSpriteGroups::ThrottleLevelSprites());
}

Routine BattleTutorialAircrafts_PC::FireLesson() {
    // The message has room for pictures of two sets of keys. Here the first stays empty.
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::AircraftMissileLessonButtons, /*keys=*/"",
                         /*otherKeys=*/"spaceBtn");
    co_await battleTutorialAircrafts->MissileExercise(/*byTouch=*/false);
    co_await HideTutorMessage();
}
