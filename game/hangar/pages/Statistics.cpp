#include "game/hangar/pages/Statistics.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/social/clans/ClansManager.h"

SCENE_CLASS(Statistics, Component, battlesCount, givenDamage, shoots, hits, accuracy, frags, mileage, deaths, btnAchievements, btnRating,
            btnOk, btnClans, gameCenterButtonsWraper, btnClansAgents, btnStatistics, CloseStatistics, OpenClansWebPageFromStatistics,
            OpenProfileWebPage)

void Statistics::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::ClanChanged, this, &Statistics::LabelClanButton);
    Dispatcher::Subscribe(EventId::GameCenterDisabled, this, &Statistics::OnGameCenterDisabled);
}

void Statistics::ShowStatistics() {
    GUIPager::SetActivePage(GameData::IsGame(Game::Drovane) ? "CommonStat" : "Statistics");  // both open this page; analytics gets the name
    FillTotals();
    SetupButtons();
}

// Players' profiles store these keys, so their spelling must stay.
void Statistics::FillTotals() {
    const auto total = &BattleStatisticsManager::GetOverallBattleStatStringSafely;
    // Guided missiles are counted separately. Editions with missiles show only their shots and hits.
    const std::string weapon = GameData::IsGame(withMissiles) ? "_SACLOS" : "";

    battlesCount->text = total("BattlesCount");
    givenDamage->text = total("TotalGivenDemage");
    shoots->text = total("TotalShoots" + weapon);
    hits->text = total("TotalHits" + weapon);
    accuracy->text = total("OverralAccuracy" + weapon);
    frags->text = total("TotalFrags");
    mileage->text = total("TotalMileage");
    deaths->text = total("TotalDeaths");
}

void Statistics::SetupButtons() {
    if (!btnAchievements || !btnRating) return;
    btnAchievements->Active(true);
    btnRating->Active(true);

    if (btnClans) btnClans->Active(ProfileInfo::Level() >= GameData::accountManagementMinLevel);
    LabelClanButton();
}

void Statistics::LabelClanButton() {
    if (!btnClans) return;
    if (const auto label = btnClans->Child("lblClans"); label && btnClansAgents.empty())
        btnClansAgents = label->GetAll<LabelLocalizationAgent>();
    for (const auto& agent : btnClansAgents) agent->Key(ProfileInfo::Clan() ? "lblClan" : "lblClanJoin");
}

void Statistics::OnGameCenterDisabled() {
    gameCenterButtonsWraper->Active(false);
    if (!GameData::IsGame(Game::Drovane)) return;

    // Move the two remaining buttons to the middle of the column.
    Vec3& statistics = btnStatistics->pose.position;
    statistics.y = 74;
    btnClans->pose.position = {statistics.x, -36, statistics.z};
}

void Statistics::CloseStatistics() {
    GUIPager::Back();
}

void Statistics::OpenClansWebPageFromStatistics() {
    GUIPager::Back();
    if (ClansManager::Instance) ClansManager::Instance->OpenClansWebPage();
}

void Statistics::OpenProfileWebPage() {
    ClansManager::OpenAccountManagementWebPageStatic();
}
