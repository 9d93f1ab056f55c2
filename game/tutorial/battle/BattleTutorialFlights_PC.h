#pragma once

#include "game/tutorial/battle/BattleTutorial_PC_Part.h"

class BattleTutorialFlights;

// The lessons of planes and spaceships, by keyboard.
class BattleTutorialFlights_PC : public BattleTutorial_PC_Part {
public:
    Routine Lessons() override;

    void BeforeFirstFrame() override;

protected:
    // The texts of the messages, by their keys in the localization.
    static std::string KeyMove() { return "tutorialMessageKey_14"; }
    static std::string KeyThrottle() { return "tutorialMessageKey_15"; }
    // A message has two places for pictures of keys: `keys`, where moving has the arrows, and `otherKeys`.
    Routine MoveLesson() override { return TeachMoving(KeyMove(), VoiceEventKey::FlightMoveLessonButtons, /*otherKeys=*/"AD_Btns"); }
    virtual Routine ThrottleLesson() { return TeachThrottle("WS_Btns", /*slider=*/{}); }
    virtual Routine FireLesson();

    // `slider` shows the throttle on the screen, and blinks; it may be empty.
    Routine TeachThrottle(std::string throttleKeys, BattleTutorial::Sprites slider);

private:
    Ref<BattleTutorialFlights> battleTutorialFlights;
};
