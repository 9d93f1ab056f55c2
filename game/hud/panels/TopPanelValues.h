#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/EventInfo.h"

// The strip along the top of the battle screen: the player's name and money, the clock, the scores of the teams. The offer to
// prolong a battle and the gold rush are still to come: what belongs to them is only remembered.
class TopPanelValues : public Component {
public:
    static inline Ref<TopPanelValues> Instance;

    Ref<TextMesh> timer, nickName;
    Ref<TextMesh> earnedExperience, earnedGold, earnedSilver;
    Ref<TextMesh> lblMyTeamScore, lblEnemyTeamScore;

    static bool CriticalTime() { return Instance && Instance->criticalTime; }
    static void ShowCriticalTime(bool showCritTime, int displayedPrice);
    static void SetEarnedGold(int gold);
    static void SetEarnedSilver(int silver);
    static void SetGoldRushAward(int) {}
    static void SwitchGoldRush(bool) {}
    static std::string NickName();
    static void NickName(const std::string& name);
    static std::string Timer();
    static void Timer(const std::string& text);

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnExperienceAcquired(EventId id, EventInfo* info);
    void ShowMoney();
    void ShowScores();

    int earnedExperienceInt = 0;
    int prevTimeRemaining = -1;
    bool criticalTime = false;
};
