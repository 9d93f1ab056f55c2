#include "game/hangar/aftermath/AfterBattleStatistic.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Image.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/SceneChange.h"
#include "game/hangar/aftermath/AfterBattleIncomeFrame.h"
#include "game/hangar/aftermath/AfterBattleStatisticFrame.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/services/ads/RewardedVideoController.h"
#include "game/social/accounts/LinkAccountPage.h"
#include "game/social/networks/SocialSettings.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(AfterBattleStatistic, Component, battleStatisticFrame, commonIncomeFrame, vipIncomeFrame, lblBattleResult, lblWinnerReward,
            winnerReward, btnGetDoubleRewardForAdsViewing, lblWinnerRewardCurrency, objectsActivatedIfVip, objectsDisactivatedIfVip,
            winObjects, defeatObjects, aligners, lblBattleResult_DeathmatchColor, lblBattleResult_TeamMode_WinColor,
            lblBattleResult_TeamMode_DefeatColor, victorySound, defeatSound, OnOkClick, BtnGetDoubleRewardForAdsViewingOnClick,
            OnShareButtonPress)

namespace {
constexpr int battleThatOffersLinking = 3;  // by then, players have progress that they would lose without a linked account

void SetActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (const auto& object : objects) object->Active(active);
}

void Congratulate() {
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(VoiceEventKey::AfterBattleStatistic));
}

// Sends two events: one counts the quest, the other the maps on which players tried it.
void LogQuest(const Quest& quest) {
    using namespace GAEvent;
    CustomEventHitBuilder event;
    event.SetParameter(Category::Quest).SetValue(ProfileInfo::Level()).SetParameter(quest.isComplete ? Action::Completed : Action::Failed);
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder(event).AddTo<Label>(Subject::Quest, quest.ToString()));
    GoogleAnalyticsWrapper::LogEvent(
        event.AddTo<Action>(Subject::Quest, quest.ToString()).AddTo<Label>(Subject::MapName, SceneChange::PreviousScene()));
}
}

void AfterBattleStatistic::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::WatchedRewardedVideoServerResponse, this, &AfterBattleStatistic::OnWatchedRewardedVideo);
}

void AfterBattleStatistic::Show() {
    const Http::BattleResult& result = Http::BattleServer::Instance()->result;
    MiscTools::CheckBtnVipState(objectsActivatedIfVip, objectsDisactivatedIfVip);
    ShowOutcome(result);

    battleStatisticFrame->FillStatisticFrame();
    battleStatisticFrame->CheckIfFrameIsEmpty();
    commonIncomeFrame->Init(/*isVipFrame=*/false);
    vipIncomeFrame->Init(/*isVipFrame=*/true);
    if (result.quest && !result.isAllQuestsCompleted) LogQuest(*result.quest);

    for (const auto& aligner : aligners)
        if (aligner) aligner->Align();
    btnGetDoubleRewardForAdsViewing->Active(ProfileInfo::IsNeededToShowBtnGetDoubleRewardForAdsViewing());
    GUIPager::SetActivePage("AfterBattleScreen", {.AddToHistory = false});
}

void AfterBattleStatistic::ShowOutcome(const Http::BattleResult& result) {
    winnerReward->Active(false);
    SetActive(winObjects, false);
    SetActive(defeatObjects, false);
    lblBattleResult->object.Active(true);
    lblBattleResult->colour = lblBattleResult_DeathmatchColor;

    if (!result.isProperBattleEnd)
        lblBattleResult->text = Localizer::GetText("lblNotEndBattle");
    else if (!result.isEnoughPlayers)
        lblBattleResult->text = Localizer::GetText("lblNotEnoughPlayers");
    else if (GameData::Mode() == GameData::GameMode::Team)
        ShowTeamOutcome(result);
    else
        ShowDeathmatchOutcome(result);
}

// Every player is congratulated, even without an award. A place above `maxPlayers` means that the player has no place, so it isn't
// shown.
void AfterBattleStatistic::ShowDeathmatchOutcome(const Http::BattleResult& result) {
    Congratulate();
    if (result.award.value <= 0) return lblBattleResult->object.Active(false);
    HangarController::PlaySound(victorySound);
    lblBattleResult->text =
        result.place > GameData::maxPlayers ? "" : Localizer::GetText("lblAwardAfterBattle", {std::to_string(result.place)});
    ShowAward(result);
}

// A draw doesn't count as a victory.
void AfterBattleStatistic::ShowTeamOutcome(const Http::BattleResult& result) {
    const bool won = ScoreCounter::FriendTeamScore > ScoreCounter::EnemyTeamScore;
    lblBattleResult->text = Localizer::GetText(won ? "lblTeamWin" : "lblTeamLoose");
    lblBattleResult->colour = won ? lblBattleResult_TeamMode_WinColor : lblBattleResult_TeamMode_DefeatColor;
    SetActive(won ? winObjects : defeatObjects, true);
    HangarController::PlaySound(won ? victorySound : defeatSound);
    if (!won) return;
    Congratulate();
    if (result.award.value <= 0) return;
    ShowAward(result);
    MiscTools::SetMoneySpecificColorIfCan(lblWinnerReward, result.award);  // after a deathmatch, the label keeps its own colour
}

void AfterBattleStatistic::ShowAward(const Http::BattleResult& result) {
    winnerReward->Active(true);
    lblWinnerReward->text = result.award.LocalizedValue();
    if (lblWinnerRewardCurrency) lblWinnerRewardCurrency->picture = result.award.SpriteName();
    playMoneySound = true;
}

void AfterBattleStatistic::OnOkClick() {
    if (playMoneySound) HangarController::PlaySound(HangarController::Instance->buyingSound);
    const bool offerLinking = !SocialSettings::IsWebPlatform() && !SocialSettings::IsLoggedIn() &&
                              BattleStatisticsManager::OverallBattleStats()["BattlesCount"] == battleThatOffersLinking;
    offerLinking ? LinkAccountPage::OpenPageStatic() : GUIPager::SetActivePage("MainMenu");
}

void AfterBattleStatistic::BtnGetDoubleRewardForAdsViewingOnClick() {
    if (RewardedVideoController::Instance) RewardedVideoController::Instance->BtnAfterBattleScreenOnClick();
}

void AfterBattleStatistic::OnWatchedRewardedVideo(const WatchedVideo& video) {
    if (video.watchedFor != RewardedVideoController::State::AfterBattle) return;
    btnGetDoubleRewardForAdsViewing->Active(false);
    for (const auto& frame : {commonIncomeFrame, vipIncomeFrame}) frame->Double();
    ProfileInfo::Price award = Http::BattleServer::Instance()->result.award;
    award.value *= 2;
    lblWinnerReward->text = award.LocalizedValue();
}

void AfterBattleStatistic::OnShareButtonPress() {
    Run(Share());
}

Routine AfterBattleStatistic::Share() {
    co_await EndOfFrame;  // the screenshot needs the finished picture
    SocialSettings::GetSocialService().Post(Localizer::GetText("textBattleStatisticPost"), MiscTools::GetScreenshot());
}
