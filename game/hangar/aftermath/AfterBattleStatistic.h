#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

class AfterBattleIncomeFrame;
class AfterBattleStatisticFrame;
class BaseSprite;
class TextMesh;
struct IAligner;
struct WatchedVideo;
namespace Http {
struct BattleResult;
}

// The hangar's page after a battle: how it ended, what the player did in it and what it paid.
class AfterBattleStatistic : public Component {
public:
    static inline Ref<AfterBattleStatistic> Instance;

    Ref<AfterBattleStatisticFrame> battleStatisticFrame;
    Ref<AfterBattleIncomeFrame> commonIncomeFrame, vipIncomeFrame;
    Ref<TextMesh> lblBattleResult, lblWinnerReward;
    Ref<SceneObject> winnerReward, btnGetDoubleRewardForAdsViewing;
    Ref<BaseSprite> lblWinnerRewardCurrency;  // optional
    std::vector<Ref<SceneObject>> objectsActivatedIfVip, objectsDisactivatedIfVip, winObjects, defeatObjects;
    std::vector<Ref<IAligner>> aligners;
    Colour lblBattleResult_DeathmatchColor, lblBattleResult_TeamMode_WinColor, lblBattleResult_TeamMode_DefeatColor;

    Shared<AudioClip> victorySound, defeatSound;

    void Show();  // once after a battle

    void OnOkClick();
    void BtnGetDoubleRewardForAdsViewingOnClick();
    void OnShareButtonPress();

    void WhenWoken() override;

private:
    void ShowOutcome(const Http::BattleResult& result);
    void ShowDeathmatchOutcome(const Http::BattleResult& result);
    void ShowTeamOutcome(const Http::BattleResult& result);
    void ShowAward(const Http::BattleResult& result);
    void OnWatchedRewardedVideo(const WatchedVideo& video);
    Routine Share();

    bool playMoneySound = false;  // when the player leaves the page; never reset because each battle brings a new page
};
