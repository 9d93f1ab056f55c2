#pragma once

#include "game/training/BattleTutorial.h"

// The lessons of helicopters: the common ones, climbing and sinking, and launching flares.
class BattleTutorialHelicopters : public BattleTutorial {
public:
    int goalIRCM = 1;                    // flares
    float goalDistanceUpDownLesson = 0;  // metres, up and down together

    std::string KeyMove() const override { return "tutorialMessage_6"; }
    std::string KeyReminder() const override { return "tutorialMessage_12"; }
    VoiceEventKey KeyVoiceReminder() const override { return VoiceEventKey::HelicopterHealthbarLesson; }
    virtual std::string KeyUseDefense() const { return "tutorialMessage_10"; }

    Routine Lessons() override;

protected:
    void SetActiveControls(bool on) override;
    void SetUpArrow() override { AttachArrowToFlightCamera(); }

    virtual Routine UpDownLesson();
    virtual Routine CheckIfUpDownLessonIsDone();
    virtual Routine UsingDefenceLesson();
    Routine CheckIfDefenceLessonIsDone();
    static void SwitchOnUpDownJoystick();
    static void AllowFlares();
};
