#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Pose.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/sound/VoiceEventKey.h"
#include "rules/BattleReport.h"

class Animation;
class BaseSprite;
class BattleTutorial_PC_Part;
class BonusItem;
class CameraAnchor;
class GoalSigns;
class SkipLessonButton;
class SpriteFromRes;
class TextMesh;
class VehicleController;
struct TakenItem;

// A new player's first battle. Each lesson says what to do, enables the control for it, and waits until the player has done it. Each kind
// of vehicle has its own lessons in a derived class; those for the keyboard are a BattleTutorial_PC_Part.
class BattleTutorial : public Component {
public:
    INNER_ENUM(BattleLessons, greetings, move, turret, throttle, upDown, pickUpBonus, fire, useDefense, killEnemies)
    enum class AnimDirections { straight, reversed };
    enum class BlinkingMode { hard, smooth };      // nothing uses `smooth` now
    using Sprites = std::vector<Ref<BaseSprite>>;  // of one control

    static constexpr float BLINKING_INTERVAL = 0.2f, FADING_INTERVAL = 0.7f;  // seconds
    static constexpr Vec3 HIDE_OFFSET{0, 10000, 0};                           // so far above the screen that nothing is visible

    static inline Ref<BattleTutorial> Instance;

    // ---- What its template sets
    float goalDistanceMoveLesson = 0;  // metres
    int goalShoots = 0, goalBotKills = 3;
    float delayBetweenLessons = 2;  // seconds from a lesson's start to its message
    std::vector<Ref<CameraAnchor>> anchors;
    Ref<GoalSigns> signs;                                // show the way
    Ref<Animation> emersion;                             // moves the message's panel in and, played backwards, out
    Ref<TextMesh> lblTutorMessage;                       // its parent is the panel
    Ref<SkipLessonButton> skipLessonButton;              // may be missing
    Ref<BattleTutorial_PC_Part> battleTutorial_PC_Part;  // if missing, Lessons serves the keyboard too
    Ref<SpriteFromRes> mainCharacterTexture;             // may be missing

    // ---- Its progress
    static BattleLessons CurrentBattleLesson() { return currentBattleLesson; }  // keeps its last value after the battle
    static void CurrentBattleLesson(BattleLessons lesson);
    static bool IsCompleted();
    bool TutorMessageVisible = false;

    int GoalBotKills() const { return goalBotKills; }
    Ref<TextMesh> LblTutorMessage() const { return lblTutorMessage; }
    Ref<SceneObject> ArrowTarget() const;  // of the running lesson; may be null

    void WhenWoken() override;
    void Skip();  // called by the skip button

    // ---- What the tutor says: keys of texts
    virtual std::string KeyGreetings() const { return "tutorialMessage_5"; }
    virtual std::string KeyMove() const { return "tutorialMessage_86"; }
    virtual std::string KeyTurret() const { return "tutorialMessage_87"; }
    virtual std::string KeyUpDown() const { return "tutorialMessage_7"; }
    virtual std::string KeyPickUpBonus() const { return "tutorialMessage_8"; }
    virtual std::string KeyFire() const { return "tutorialMessage_9"; }
    virtual std::string KeyKillEnemies() const { return "tutorialMessage_11"; }
    virtual std::string KeyReminder() const { return "tutorialMessage_82"; }
    virtual VoiceEventKey KeyVoiceReminder() const { return VoiceEventKey::TanksAndFlightHealthbarLesson; }
    virtual Routine ShowTutorMessage(std::string key, VoiceEventKey voice);  // after the pause between lessons
    virtual void SetTutorialMessage(const std::string& key, VoiceEventKey voice);
    virtual Routine HideTutorMessage();

    // ---- The lessons that all kinds share
    virtual Routine Lessons() = 0;  // those of this kind of vehicle, in their order
    Routine GreetingsCommander();
    virtual Routine MoveLesson();
    virtual Routine CheckIfMoveLessonIsDone();
    Routine PickUpBonusLesson();
    virtual Routine FireLesson();
    Routine CheckIfFireLessonIsDone();
    virtual Routine KillEnemiesLesson();
    Routine ShowReminder();

    // ---- What lessons are made of
    Routine BeginLesson(BattleLessons lesson, std::string key, VoiceEventKey voice);
    void ShowBlinking(const Sprites& control);
    static void SwitchOnMoveJoystick();
    static void AllowPrimaryFire();  // the player may fire, and sees the gun's sight

    // Spare: nothing calls these.
    int GoalShoots() const { return goalShoots; }
    Ref<Animation> Emersion() const { return emersion; }

protected:
    virtual void Init();  // the battle screen is ready
    virtual void SetActiveControls(bool on);
    virtual void SetUpArrow();
    void AttachArrowToFlightCamera();  // to the camera itself, which moves relative to its rig
    static void SwitchJoysticks(bool on);

    // CheckProgress and CheckCounter end the lesson when the player has done enough; its control then stops blinking. `counter` is one of
    // the battle's statistics.
    using Progress = std::function<float(const Pose& before, const Pose& now)>;  // of the player's vehicle, in one frame
    Routine CheckProgress(BattleLessons lesson, Sprites control, float goal, Progress progress);
    Routine CheckCounter(BattleLessons lesson, Sprites control, BattleCounter counter, int goal);
    void Accomplish(BattleLessons lesson, const Sprites& control = {});

    Routine TeachMoving(VoiceEventKey voice);
    static Routine CreateBots(int count);
    Routine BeginKillEnemiesLesson();
    Routine CheckIfKillEnemiesLessonIsDone();

private:
    Routine Tutorial();
    Routine Skipping();
    void OnBattleEnd();
    void Complete();

    void SetupCharacterTexture();
    void SetAnimationDirection(AnimDirections direction);
    void OnStatTableChangeVisibility();
    void InitBlinkingRoutines(const Sprites& sprites, BlinkingMode mode);
    void StopBlinkingRoutines();

    void PointAtTarget();
    Routine CheckIfPickUpBonusLessonIsDone();
    Routine GetClosestBonus();
    struct Goal {
        Ref<SceneObject> object;
        bool keepsMark = false;  // it already has the mark
        bool isDetour = false;   // the way there is much longer than the straight line
    };
    Goal Nearest(const std::vector<Ref<SceneObject>>& targets);  // by the length of the way there, which the signs then show
    Routine GetClosestEnemy();
    void OnPickUpBonus(const TakenItem& taken);
    void CountBotKills();

    static inline BattleLessons currentBattleLesson = BattleLessons::greetings;

    bool allBotsDead = false, bonusLessonIsDone = false;
    int botKills = 0;
    Ref<BonusItem> closestBonus;
    Ref<SceneObject> closestEnemy;
    Routine bonusFindingRoutine, enemyFindingRoutine, checkingIfBonusLessonIsDone;
    std::vector<Routine> blinkingRoutines;
    double shownAt = 0;              // when the message appeared
    std::optional<Vec3> nextCorner;  // on the way to the target, where the mark then is; if not set, the mark is on the target
    bool isOutOfView = false;        // whether panel and skip button are out of view, because a window is open
};
