#include "game/hud/panels/TopPanelValues.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(TopPanelValues, Component, timer, nickName, earnedExperience, earnedGold, earnedSilver, lblMyTeamScore, lblEnemyTeamScore)

void TopPanelValues::WhenWoken() {
    Instance = this;
    nickName->maxLength = 14;
    timer->object.Active(!ProfileInfo::IsBattleTutorial());
    Dispatcher::Subscribe(EventId::ExperienceAcquired, {this, &TopPanelValues::OnExperienceAcquired});
    Dispatcher::Subscribe(EventId::ProfileMoneyChange, {this, &TopPanelValues::ShowMoney});
}

void TopPanelValues::EachFrame() {
    const int remaining = BattleController::TimeRemaining();
    if (remaining == prevTimeRemaining || remaining < 0) return;
    prevTimeRemaining = remaining;
    Timer(Format("{0:D2}:{1:D2}", remaining / 60, remaining % 60));
    ShowScores();
}

// Of both teams. Where everybody fights for himself: of the player, and of the best of the others.
void TopPanelValues::ShowScores() {
    int mine = ScoreCounter::FriendTeamScore, theirs = ScoreCounter::EnemyTeamScore;
    if (!GameData::IsTeamMode()) {
        mine = theirs = 0;
        for (const auto& [id, player] : BattleController::GameStat()) {
            int& score = id == BattleController::MyPlayerId() ? mine : theirs;
            score = std::max(score, player->score);
        }
    }
    lblMyTeamScore->text = std::to_string(mine);
    lblEnemyTeamScore->text = std::to_string(theirs);
}

void TopPanelValues::ShowMoney() {
    SetEarnedGold(ProfileInfo::Gold());
    SetEarnedSilver(ProfileInfo::Silver());
}

void TopPanelValues::OnExperienceAcquired(EventId, EventInfo* info) {
    const auto* gained = info->As<EventInfo_I>();
    if (!gained) return;
    earnedExperienceInt += gained->int1;
    earnedExperience->text = MiscTools::GetCultureSpecificFormatOfNumber(earnedExperienceInt);
}

void TopPanelValues::ShowCriticalTime(bool showCritTime, int) {
    if (Instance) Instance->criticalTime = showCritTime;
}

void TopPanelValues::SetEarnedGold(int gold) {
    if (Instance) Instance->earnedGold->text = MiscTools::GetCultureSpecificFormatOfNumber(gold);
}

void TopPanelValues::SetEarnedSilver(int silver) {
    if (Instance) Instance->earnedSilver->text = MiscTools::GetCultureSpecificFormatOfNumber(silver);
}

std::string TopPanelValues::NickName() {
    return Instance ? *Instance->nickName->text : "";
}

void TopPanelValues::NickName(const std::string& name) {
    if (Instance) Instance->nickName->text = name;
}

std::string TopPanelValues::Timer() {
    return Instance ? *Instance->timer->text : "";
}

void TopPanelValues::Timer(const std::string& text) {
    if (Instance) Instance->timer->text = text;
}
