#include "game/hud/panels/StatTable.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Image.h"
#include "engine/math/Maths.h"
#include "engine/widgets/GroupAlpha.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleAnalytics.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/Allowance.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/controls/Input.h"
#include "game/gui/labels/Counter.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hud/panels/StatTableRow.h"
#include "game/hud/panels/TopPanelValues.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(StatTable, Component, ownRowTemplate, otherRowTemplate, friendRowTemplate, friendEmptyRow, enemyEmptyRow, tableBody, tableBody2,
            rowSpacing, rowsBelowEachOther, leftColumn, rightColumn, afterDeathPart, quitPart, waitingExitPart, battleEndPart, curtain,
            counter, exitCounter, objectsActivatedIfNewbieSandBox, objectsActivatedIfVip, objectsDisactivatedIfVip,
            objectsActivatedIfDeathmatch, objectsActivatedIfTeamMode, btnHasten, btnBuyBonusAttack, btnBuyBonusReload, lblHastenPrice,
            lblAttackBonusPrice, lblReloadBonusPrice, lblHeader, lblMyTeamScore, lblEnemyTeamScore, OnHasten, OnBuyBonusClick,
            OnBackToGameClick, OnExitToHangarClick, QuitCancel, OnEndClick, OnShareButtonPress, ShowStatTable)

static std::optional<StatTable::Statistics> awaited;  // newer than what the table shows; shown as soon as `refreshes` allows it
static Allowance refreshes;

void StatTable::WhenWoken() {
    instance = this;
    PlayerControls::table = &object;
    if (!tableBody) tableBody = object.Child("Body");
    if (!tableBody2) tableBody2 = object.Child("Body2");
    upperPlace = tableBody->pose;
    lowerPlace = tableBody2->pose;
    buyAttack.priceLabel = lblAttackBonusPrice;
    buyAttack.button = btnBuyBonusAttack;
    buyReload.priceLabel = lblReloadBonusPrice;
    buyReload.button = btnBuyBonusReload;
    currentBonusPrice = GameManagerConstants::BONUS_START_PRICE;
    object.Active(false);

    counter->OnStop += {this, &StatTable::OnStopRespawnCounter};
    exitCounter->OnStop += {this, &StatTable::OnExitCounterStop};
    Dispatcher::Subscribe(EventId::NetJoinedRoom, this, &StatTable::Init);
    Dispatcher::Subscribe(EventId::StatisticsChanged, this, &StatTable::OnStatisticsChanged);
    Dispatcher::Subscribe(EventId::DeathAnimationDone, this, [] { Show(BattleController::GameStat(), TableState::AfterDeath); });
    // Before all others, so that the screen is back when they show the new life on it.
    Dispatcher::Subscribe(EventId::TankRespawned, this, &StatTable::OnTankRespawned, /*order=*/0);
    Dispatcher::Subscribe(EventId::MyTankRespawned, this, &StatTable::OnMyTankRespawned);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &StatTable::OnDisconnect);
    Dispatcher::Subscribe(EventId::TroubleDisconnect, this, &StatTable::OnDisconnect);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &StatTable::OnBattleEnd);
    Dispatcher::Subscribe(EventId::BattleLeft, this, &StatTable::OnBattleLeft);
    Dispatcher::Subscribe(EventId::TeamScoreChanged, this, &StatTable::ShowTeamScores);
}

// --- opening and closing

// The same button shows and hides the table, but can't hide one that appeared by itself, at the end or after the player's death.
void StatTable::ShowStatTable() {
    if (!onScreen)
        Show(BattleController::GameStat(), TableState::Quit);  // with a button to leave the battle
    else if (state != TableState::BattleEnd && state != TableState::ExitWaiting && state != TableState::AfterDeath)
        Hide();
}

void StatTable::Show(const Statistics& statistics, TableState state) {
    if (!instance || instance->waitingForExit) return;
    if (state == TableState::AfterDeath && instance->battleEnded) return;  // the wreck was still burning when the battle ended
    instance->ShowNow(statistics, state);
}

void StatTable::ShowNow(const Statistics& statistics, TableState shownState) {
    object.Active(true);
    onScreen = true;
    openedInFrame = Now::frame;
    openedAt = Now::time;
    state = shownState;
    awaited.reset();
    FillRows(statistics);
    ShowTeamScores();
    MoveCurtain();
    ShowButtons();
    if (state == TableState::AfterDeath) ShowAfterDeath();
    if (state == TableState::ExitWaiting) ShowExitWaiting();
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(true));
}

void StatTable::MoveCurtain() {
    constexpr float wait = 1, rise = 1;  // seconds
    const float share = state == TableState::AfterDeath ? float(Now::time - openedAt - wait) / rise : 1;
    for (const auto& part : curtain) part->alpha = SmoothStep(0, 1, share);
}

// The buttons appear a moment after the table. The table opens by itself, and a finger on its way to another button mustn't buy anything.
void StatTable::ShowButtons() {
    constexpr float wait = 0.4f;  // seconds
    const TableState shown = Now::time - openedAt >= wait ? state : TableState::None;
    afterDeathPart->Active(shown == TableState::AfterDeath);
    quitPart->Active(shown == TableState::Quit);
    battleEndPart->Active(shown == TableState::BattleEnd);
    waitingExitPart->Active(shown == TableState::ExitWaiting);
}

void StatTable::Hide() {
    if (instance && !instance->waitingForExit) instance->Close();
}

void StatTable::Close() {
    onScreen = false;
    object.Active(false);
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(false));
}

// After a reconnection the player is alive and stays, so neither countdown continues.
void StatTable::OnDisconnect() {
    counter->StopTimer();
    exitCounter->StopTimer();
    waitingForExit = false;
    Close();
}

void StatTable::OnStatisticsChanged() {
    if (onScreen) Refresh(BattleController::GameStat());
}

// Other players' devices decide how often their figures change, so the rows are refilled only a few times a second.
void StatTable::Refresh(const Statistics& statistics) {
    if (!instance) return;
    awaited.reset();
    if (refreshes.Take({.atOnce = 5, .perSecond = 5}))
        instance->FillRows(statistics);
    else
        awaited = statistics;
}

void StatTable::EachFrame() {
    MoveCurtain();
    ShowButtons();
    if (awaited) Refresh(Statistics(*awaited));  // a copy, because Refresh clears it
    if (MessageBox::IsShown()) return;           // behind a message, keys have no effect
    if (Bravik::Input::GetButtonDown("Back") && state == TableState::Quit && Now::frame != openedInFrame) return Hide();
    // Only VIP players have this key, because it costs them nothing.
    if (Bravik::Input::GetButtonDown("Hasten Respawn") && state == TableState::AfterDeath && ProfileInfo::IsPlayerVIP() &&
        btnHasten->Activated())
        OnHasten();
}

// --- after the player's vehicle is destroyed

void StatTable::ShowAfterDeath() {
    if (lblHastenPrice) lblHastenPrice->text = MiscTools::GetCultureSpecificFormatOfNumber(GameData::hastenPrice);
    btnHasten->Activated(IsHastenFree() || ProfileInfo::CanBuy(ProfileInfo::Price::Gold(GameData::hastenPrice)));
    if (!counter->IsActive()) counter->StartTimer(GameData::respawnTime);
    SetBonusPrice(currentBonusPrice);
    if (BattleController::TimeRemaining() <= counter->CurrentCount()) BlockBonuses(true);  // there is no next life
}

void StatTable::OnStopRespawnCounter() {
    BattleController::AfterCountdown();
}

void StatTable::OnTankRespawned(int playerId) {
    if (playerId == BattleController::MyPlayerId()) Hide();
}

// Each bonus is sold once per life, however often the table opens before that life begins.
void StatTable::OnMyTankRespawned() {
    counter->StopTimer();
    BlockBonuses(false);
}

void StatTable::BlockBonuses(bool blocked) {
    buyAttack.Blocked(blocked);
    buyReload.Blocked(blocked);
}

bool StatTable::IsHastenFree() {
    return ProfileInfo::IsPlayerVIP() || (GameData::isFreeSandboxRespawn && ProfileInfo::Level() <= GameData::playerSandboxLevel);
}

// Purchases in battle are deducted from the displayed balance at once. The game server learns of them later, with the battle's events.
void StatTable::OnHasten() {
    if (!counter->IsActive()) return;  // the player is just respawning
    if (!IsHastenFree() && !ProfileInfo::WriteoffBalance(ProfileInfo::Price::Gold(GameData::hastenPrice))) return;
    counter->MoveToEnd();
    Http::BattleServer::Instance()->BuyHastenRespawn();  // if it is free, the game server takes nothing, either
    BattleAnalytics::Log(GAEvent::Category::RespawnHastenBuying, GAEvent::Subject::VehicleID, TextOf(ProfileInfo::currentVehicle));
}

void StatTable::OnBuyBonusClick(Ref<ClickableItem> button) {
    if (isLoading) return;
    constexpr std::string_view prefix = "btnBuyBonus";
    const std::string& name = button->object.name;
    if (!name.starts_with(prefix)) return DT::LogError("Incorrect button name for buying bonus");
    const std::string kind = name.substr(prefix.size());
    const bool isAttack = kind == "Attack";
    if (!isAttack && kind != "Reload") return DT::LogError("Unknown bonus type from button name ({0} = {1})", name, kind);
    const BonusType type = isAttack ? BonusType::Attack : BonusType::Reload;
    BonusBuyingInfo& bonus = isAttack ? buyAttack : buyReload;

    const int price = bonus.Price();
    if (!ProfileInfo::WriteoffBalance(ProfileInfo::Price::Gold(price))) return;
    BattleController::RememberBonus(type, price);
    Http::BattleServer::Instance()->BuyRespawnBonus(type, price);
    bonus.Blocked(true);
    SetBonusPrice(int(GameManagerConstants::BONUS_PRICE_INCREASE_RATIO * float(price)));
    BattleAnalytics::Log(GAEvent::Category::RespawnBonusBuying, GAEvent::Subject::BonusType, ToString(type));
    BattleAnalytics::Log(GAEvent::Category::RespawnBonusBuying, GAEvent::Subject::VehicleID, TextOf(ProfileInfo::currentVehicle));
}

void StatTable::OnShareButtonPress() {
    Run(Share());
    DT::LogWarning("Share button pressed");
}

Routine StatTable::Share() {
    co_await EndOfFrame;  // only then is the picture complete
    SocialLogin::GetSocialService().Post(Localizer::GetText("textBattleRatingPost"), MiscTools::GetScreenshot());
}

void StatTable::SetLoading(bool loading) {
    isLoading = loading;
    buyAttack.Loading(loading);
    buyReload.Loading(loading);
    btnHasten->Activated(!loading);
}

void StatTable::SetBonusPrice(int gold) {
    currentBonusPrice = gold;
    buyAttack.Price(gold);
    buyReload.Price(gold);
}

// --- the way out

void StatTable::OnExitToHangarClick() {
    Show(BattleController::GameStat(), TableState::ExitWaiting);
    if (TopPanelValues::CriticalTime()) TopPanelValues::ShowCriticalTime(false);  // hides the offer to prolong the battle
}

void StatTable::ShowExitWaiting() {
    waitingForExit = true;
    counter->StopTimer();  // a respawn would close the table, which has the button for staying
    exitCounter->StartTimer(std::clamp(BattleController::TimeRemaining(), 0, GameData::respawnTime));
}

// A player whose countdown ends when the battle has no time left still waits for the battle's end, which pays them and is reported
// separately.
void StatTable::OnExitCounterStop() {
    if (!battleEnded) {
        if (BattleController::TimeRemaining() <= 0) return exitCounter->StartTimer(1);
        Dispatcher::Send(EventId::PlayerFled);
        Http::BattleServer::Instance()->EndBattle(Disconnect::BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
    }
    BattleController::ExitToHangar(/*normalExit=*/true);
}

void StatTable::QuitCancel() {
    exitCounter->StopTimer();
    waitingForExit = false;
    Hide();
    if (battleEnded) return Show(BattleController::GameStat(), TableState::BattleEnd);
    const auto vehicle = BattleController::MyVehicle();
    if (vehicle && !vehicle->IsAvailable()) Show(BattleController::GameStat(), TableState::AfterDeath);
}

void StatTable::OnBattleEnd() {
    battleEnded = true;
    counter->StopTimer();  // a respawn would close the final table
}

void StatTable::OnBattleLeft() {
    Show(BattleController::FinalStat(), TableState::BattleEnd);
}

void StatTable::OnEndClick() {
    object.Active(false);  // without Close, which would bring the battle's controls back
    BattleController::ExitToHangar(/*normalExit=*/true);
}
