#pragma once

#include "game/training/BattleTutorial_PC_Part.h"

class BattleTutorialFlights;

// The keyboard lessons of planes and spaceships.
class BattleTutorialFlights_PC : public BattleTutorial_PC_Part {
public:
    Routine Lessons() override;

    void BeforeFirstFrame() override;

protected:
    // The localization keys of the messages.
    static std::string KeyMove() { return "tutorialMessageKey_14"; }
    static std::string KeyThrottle() { return "tutorialMessageKey_15"; }
    // A message has two places for pictures of keys: `keys`, which shows the arrows in the move lesson, and `otherKeys`.
    Routine MoveLesson() override { return TeachMoving(KeyMove(), VoiceEventKey::FlightMoveLessonButtons, /*otherKeys=*/"AD_Btns"); }
    virtual Routine ThrottleLesson() { return TeachThrottle("WS_Btns", /*slider=*/{}); }
    virtual Routine FireLesson();

    // `slider` is the throttle on the screen, which blinks; it may be empty.
    Routine TeachThrottle(std::string throttleKeys, BattleTutorial::Sprites slider);

private:
    Ref<BattleTutorialFlights> battleTutorialFlights;
};
