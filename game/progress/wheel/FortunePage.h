#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"
#include "game/gui/pages/HangarPage.h"

class ActivatedUpDownButton;
class AudioClip;
class ClickableItem;
class Factory;
class RoulettItem;
class SlicedSprite;
class TextMesh;
class ToggleButtonGroup;

// The wheel of fortune. A swipe starts it, the game server draws the winning sector meanwhile, and the wheel slows down evenly to stop on
// it. Angles are in degrees, and spinning decreases the wheel's angle.
class FortunePage : public HangarPage {
public:
    INNER_ENUM(Tab, Roulett, Award)
    INNER_ENUM(RoulettState, Stop, Drag, Rotate, Deceleration)
    static constexpr const char* PAGE = "FortunePage";
    static inline Ref<FortunePage> Instance;

    Ref<Factory> roulettFactory;
    Ref<SceneObject> roulettSprite;  // the part that turns
    Ref<ClickableItem> swipeUIItem;
    Ref<ToggleButtonGroup> tabs;
    std::vector<Ref<SceneObject>> pages;  // by tab
    Ref<SlicedSprite> awardWindowSprite;
    Ref<ActivatedUpDownButton> roulettLock, btnTakeAward;
    Ref<TextMesh> awardWindowText, roulettLockText, roulettLockTime, lblUseNumber;
    Shared<AudioClip> tickSound, prizeSound;

    float minSwipeDistance = 50;  // pixels
    float minStartCircularVelocity = 100, maxStartCircularVelocity = 1080, stopCircularVelocity = 30;
    float minRotationTime = 3;  // seconds at full speed
    float maxDeceleration = 360;

    RoulettState State() const { return state; }
    void OnClick(Ref<ClickableItem> button);
    void EachFrame() override;

protected:
    void Create() override;
    void Init() override;
    void Show() override;

private:
    // ---- Turning
    bool TakesSwipes() const;
    void OnDown();
    void OnUp();
    float SwipeAngle() const;
    float ClampedCircularVelocity() const;
    void TurnTo(float degrees);
    void TurnToTarget();
    void PlanBraking();
    void Brake();
    void Halt();
    Ref<RoulettItem> TargetItem() const;  // none when the profile's sector isn't on the wheel

    // ---- The game server
    Task<> Roll();
    Task<> TakeAward();
    Task<bool> Ask(std::string path);

    // ---- Looks
    void Select(Tab tab);
    void OnTabChanged();
    void UpdateElements();
    void OnSettingsSubmited();

    RoulettState state = RoulettState::Stop;
    float angle = 0;        // 0 to 360
    Vec2 startPos, endPos;  // of the swipe, like the times below
    double startTime = 0, endTime = 0;
    float accelerationSpeed = 0, acceleration = 0;  // while braking: the current speed, and how much it drops per second
    float s = 0, sAccumulated = 0;                  // the braking distance, and how much of it is done
    Vec2 awardSpriteInitialSize;
    bool isWaitingServerAnswer = false;
};
