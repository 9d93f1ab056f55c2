#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

// The strip along the top of the battle screen: the player's name and money, the clock, the pot of the gold rush and, near the end, the
// offer to prolong the battle.
class TopPanelValues : public Component {
public:
    static inline Ref<TopPanelValues> Instance;

    Ref<TextMesh> timer, nickName;
    Ref<BaseSprite> countryFlag;
    bool nickPosFrozen = false;              // otherwise the name takes the place of a hidden flag
    Ref<TextMesh> earnedExperience;          // in this battle
    Ref<TextMesh> earnedGold, earnedSilver;  // the player's whole balance, despite the names

    Ref<SceneObject> goldRushSection;  // shown to the leader; may be missing, like its labels
    Ref<TextMesh> goldRushAward, goldRushTimer;

    Ref<SceneObject> btnProlongGame;  // if not set, the object of sprProlongGame
    Ref<BaseSprite> sprProlongGame;
    Ref<TextMesh> lblProlongGamePrompt, lblProlongGamePrice;
    float prolongGameAnimation_minAlpha = 0.3f, prolongGameAnimation_maxAlpha = 0.7f;  // pulses between the first value and the sum of both
    float prolongButtonBlinkTime = 1;                                                  // seconds per unit of alpha
    bool doesPricePulse = true;                                                        // with its button

    static bool CriticalTime() { return Instance && Instance->criticalTime; }  // the offer is shown
    static void ShowCriticalTime(bool showCritTime, int displayedPrice = 0);
    static void SetEarnedGold(int gold);
    static void SetEarnedSilver(int silver);
    static void SetGoldRushAward(int award);
    static void SwitchGoldRush(bool enable);
    static std::string NickName();
    static void NickName(const std::string& name);
    static std::string Timer();
    static void Timer(const std::string& text);

    void OnProlongGameClick();

    void WhenWoken() override;
    void EachFrame() override;

private:
    SceneObject& BtnProlongGame() const { return btnProlongGame ? *btnProlongGame : sprProlongGame->object; }
    void OnMainTankAppeared();
    void OnExperienceAcquired(int gained);
    void ShowMoney();
    void ShowGoldRush();
    void ShowFlag();
    void Blink();

    int earnedExperienceInt = 0;
    int prevTimeRemaining = -1;
    Vec3 defNickLocPosition;
    Colour normTimerColor;
    bool criticalTime = false;
    double criticalSince = 0;
};
