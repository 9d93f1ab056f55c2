#pragma once

#include "game/training/BattleTutorial.h"
#include "game/training/KeyPictures.h"

// A tutorial's keyboard lessons. Where the tutorial would show a control, they show the keys.
class BattleTutorial_PC_Part : public Component, public KeyPictures {
public:
    Ref<BattleTutorial> battleTutorial;

    virtual Routine Lessons() = 0;

    void BeforeFirstFrame() override { RememberMargin(); }  // of the message's frame, which the keys widen

protected:
    using BattleLessons = BattleTutorial::BattleLessons;

    virtual std::string KeyFire() const { return "tutorialMessageKey_9"; }  // localization key of the text that teaches firing
    virtual Routine MoveLesson();
    virtual Routine HideTutorMessage();

    // `key` is the localization key of the message. `keys` and `otherKeys` name pictures of keyboard keys, or are empty. Moving is taught
    // with the arrow keys and others.
    Routine BeginLesson(BattleLessons lesson, std::string key, VoiceEventKey voice, std::string keys, std::string otherKeys);
    Routine TeachMoving(std::string key, VoiceEventKey voice, std::string otherKeys);

private:
    Ref<TextMesh> MessageLabel() const override { return battleTutorial->LblTutorMessage(); }
};
