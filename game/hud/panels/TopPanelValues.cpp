#include "game/hud/panels/TopPanelValues.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleAnalytics.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/link/profile/AvatarOption.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/vehicles/base/VehicleController.h"
#include "rules/GameRules.h"

SCENE_CLASS(TopPanelValues, Component, timer, nickName, countryFlag, nickPosFrozen, earnedExperience, earnedGold, earnedSilver,
            goldRushSection, goldRushAward, goldRushTimer, btnProlongGame, sprProlongGame, lblProlongGamePrompt, lblProlongGamePrice,
            prolongGameAnimation_minAlpha, prolongGameAnimation_maxAlpha, prolongButtonBlinkTime, doesPricePulse, OnProlongGameClick)

void TopPanelValues::WhenWoken() {
    Instance = this;
    nickName->maxLength = GameRules::longestNickname;
    defNickLocPosition = nickName->object.pose.position;
    normTimerColor = timer->colour;
    timer->object.Active(!ProfileInfo::IsBattleTutorial());
    nickName->object.Parent()->Active(!ProfileInfo::IsBattleTutorial());  // the tutor speaks there
    BtnProlongGame().Active(false);
    // Late, because GoldRush reads the room's pot during the same event.
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &TopPanelValues::OnMainTankAppeared, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe({EventId::GameProlonged, EventId::BattleEnd}, this, [] { ShowCriticalTime(false); });
    Dispatcher::Subscribe(EventId::ExperienceAcquired, this, &TopPanelValues::OnExperienceAcquired);
    Dispatcher::Subscribe(EventId::ProfileMoneyChange, this, &TopPanelValues::ShowMoney);
    Dispatcher::Subscribe(EventId::GoldRushChanged, this, &TopPanelValues::ShowGoldRush);
    Dispatcher::Subscribe(EventId::FlagSettingsChanged, this, &TopPanelValues::ShowFlag);
}

void TopPanelValues::OnMainTankAppeared() {
    NickName(BattleController::MyVehicle()->data->playerName);
    ShowMoney();
    ShowFlag();
    ShowGoldRush();
}

void TopPanelValues::EachFrame() {
    if (criticalTime) Blink();
    const int remaining = BattleController::TimeRemaining();
    if (remaining == prevTimeRemaining || remaining < 0) return;
    prevTimeRemaining = remaining;
    Timer(Format("{0:D2}:{1:D2}", remaining / 60, remaining % 60));
}

// --- the offer to prolong

void TopPanelValues::ShowCriticalTime(bool showCritTime, int displayedPrice) {
    if (!Instance) return;
    TopPanelValues& self = *Instance;
    const int seconds = int(GameData::ProlongTimeAddition);
    const bool areMinutes = seconds % 60 == 0;
    self.lblProlongGamePrice->text = std::to_string(displayedPrice);
    self.lblProlongGamePrompt->text = Localizer::GetText(
        "lblProlongGamePrompt",
        {std::to_string(areMinutes ? seconds / 60 : seconds), Localizer::GetText(areMinutes ? "TimeMinutes" : "TimeSeconds")});
    if (std::exchange(self.criticalTime, showCritTime) == showCritTime) return;

    self.criticalSince = Now::time;
    self.BtnProlongGame().Active(showCritTime);
    self.timer->colour = self.normTimerColor;
}

// Goes by the time instead of using a routine, which would end when the statistics table hides the panel.
void TopPanelValues::Blink() {
    constexpr Colour criticalColour{0.96f, 0.424f, 0.216f, 1};
    constexpr float clockPhase = 0.4f;  // seconds
    const auto seconds = float(Now::time - criticalSince);
    timer->colour = Repeat(seconds, 2 * clockPhase) < clockPhase ? criticalColour : normTimerColor;  // stays readable all the time

    const float swing = PingPong(prolongGameAnimation_minAlpha + seconds / prolongButtonBlinkTime, prolongGameAnimation_maxAlpha);
    sprProlongGame->colour.a = prolongGameAnimation_minAlpha + swing;
    if (doesPricePulse) lblProlongGamePrice->colour.a = sprProlongGame->colour.a;
}

// Purchases in battle are deducted at once; the game server learns of them a little later. ProlongGameForMoney doubles the price, so the
// server receives the doubled price and takes half of it.
void TopPanelValues::OnProlongGameClick() {
    const auto price = ProfileInfo::Price::Gold(BattleController::Instance->CurrentProlongPrice());
    if (!criticalTime || !ProfileInfo::WriteoffBalance(price)) return;
    BattleController::Instance->ProlongGameForMoney();
    Http::BattleServer::Instance()->BuyGameProlongation(BattleController::Instance->CurrentProlongPrice());
    BattleAnalytics::Log(GAEvent::Category::GameProlongationBuying, GAEvent::Subject::VehicleID, TextOf(ProfileInfo::currentVehicle));
}

// --- the player

void TopPanelValues::ShowFlag() {
    const bool shown = !ProfileInfo::isHideMyFlag && static_cast<AvatarOption>(ProfileInfo::avatarOption) != AvatarOption::showOnlyAvatars;
    CountryFlags::Show(*countryFlag, ProfileInfo::FlagSprite());
    countryFlag->object.Active(shown);
    if (nickPosFrozen) return;
    nickName->object.pose.position = defNickLocPosition;
    const Vec3 place = nickName->object.Position();
    if (!shown) nickName->object.Position({countryFlag->Bounds().min.x, place.y, place.z});
}

void TopPanelValues::ShowMoney() {
    SetEarnedGold(ProfileInfo::Gold());
    SetEarnedSilver(ProfileInfo::Silver());
}

void TopPanelValues::ShowGoldRush() {
    SetGoldRushAward(GoldRush::TotalStake());
    SwitchGoldRush(GoldRush::Leader() == BattleController::MyPlayerId() && GoldRush::AwardPermission());
}

void TopPanelValues::OnExperienceAcquired(int gained) {
    earnedExperienceInt += gained;
    earnedExperience->text = MiscTools::GetCultureSpecificFormatOfNumber(earnedExperienceInt);
}

void TopPanelValues::SetGoldRushAward(int award) {
    if (Instance && Instance->goldRushAward) Instance->goldRushAward->text = std::to_string(award);
}

void TopPanelValues::SwitchGoldRush(bool enable) {
    if (Instance && Instance->goldRushSection) Instance->goldRushSection->Active(enable);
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
    if (!Instance) return;
    Instance->timer->text = text;
    if (Instance->goldRushTimer) Instance->goldRushTimer->text = text;
}
