#include "game/shop/bank/VIPManager.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/RightPanel.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"
#include "game/services/analytics/GoogleAnalyticsDispatcher.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/Bank.h"

SCENE_CLASS(VIPManager, Component, btnBuyVip, lblBuyVip, VipIcons, CommonIcons, VipDimmedIcons, TimeLabels)

static long long SecondsLeftInProfile() {
    return std::max(0LL, ProfileInfo::VIPExpirationDate() - static_cast<long long>(GameData::CorrectedCurrentTimeStamp()));
}

bool VIPManager::IsInitialized() {
    return IAPManager::IsInitialized();
}

bool VIPManager::CanOpenVipShop() {
    if (RightPanel::IsSwiped()) return false;
    if (!IsInitialized()) TellPlayer("msgStoreUnavailable");
    return IsInitialized();
}

void VIPManager::OfferVip(const Handler<>& accepted) {
    if (!CanOpenVipShop()) return;
    const auto answered = [accepted](MessageBox::Answer answer) {
        if (answer == MessageBox::Answer::No) return;
        accepted();
        Bank::GoToBank(Bank::Tab::Vip);
    };
    MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("allOnlyForVip"), {&*HangarVisit::current, answered});
}

void VIPManager::OfferVipFor(int id) {
    const auto accepted = [id] {
        GoogleAnalyticsDispatcher::StartEventChain(GAEvent::Category::VIPAccountBoughtAfterVIPConsumableClicked, {std::to_string(id)});
    };
    OfferVip({&*HangarVisit::current, accepted});
}

bool VIPManager::IsPlayerVip() {
    return ProfileInfo::IsPlayerVIP();
}
float VIPManager::VipExpRate() {
    return ProfileInfo::VipExpRate();
}
float VIPManager::VipSilverRate() {
    return ProfileInfo::VipSilverRate();
}
bool VIPManager::LastSessionVipStatus() {
    return ProfileInfo::LastSessionVipStatus;
}
void VIPManager::LastSessionVipStatus(bool wasVip) {
    ProfileInfo::LastSessionVipStatus = wasVip;
}

void VIPManager::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::VipStatusUpdated, this, &VIPManager::VipStatusUpdated_Handler);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &VIPManager::VipStatusUpdated_Handler);
    Dispatcher::Subscribe(EventId::PageChanged, this, &VIPManager::PageChanged_Handler);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &VIPManager::UpdateL10NAgents);

    expirationTime = SecondsLeftInProfile();
    ShowIcons(IsPlayerVip());
    Dispatcher::Send(EventId::VipStatusUpdated, EventInfo_B(IsPlayerVip()));  // the first handler above then starts the countdown
}

void VIPManager::UpdateL10NAgents() {
    lblBuyVip->text = Localizer::GetText("lblBuyVip");
}

void VIPManager::VipStatusUpdated_Handler(EventId, EventInfo* info) {
    if (SecondsLeftInProfile() == 0) return;  // the countdown will end the status
    expirationTime = SecondsLeftInProfile();
    // Only VipStatusUpdated comes with an EventInfo_B. After the other event, a loaded profile, just the time is updated.
    if (info->As<EventInfo_B>()) UpdateVipStatus(IsPlayerVip());
    if (HangarVisit::FirstEnter()) LastSessionVipStatus(IsPlayerVip());
}

void VIPManager::UpdateVipStatus(bool isVip) {
    if (isVip && !isTimerTicking) EvaluateExpirationTime();
    ShowIcons(isVip);

    // Without the status, the player may have room for fewer cans.
    if (ProfileInfo::HasRoomForExtraCans() || ProfileInfo::MaxFuel() != GameData::MAX_GAME_FUEL_AMOUNT) return;
    ProfileInfo::MaxFuel(GameData::STANDART_FUEL_CAN_AMOUNT);
    if (ProfileInfo::Fuel() > ProfileInfo::MaxFuel()) ProfileInfo::Fuel(ProfileInfo::MaxFuel());
}

void VIPManager::ShowIcons(bool isVip) {
    for (const auto& icon : VipIcons)
        if (icon) icon->Active(isVip);
    for (const auto& icon : CommonIcons)
        if (icon) icon->Active(!isVip);
    for (const auto& icon : VipDimmedIcons)
        if (icon) icon->colour.a = isVip ? 1 : TRANSPARENCY_RATE;
}

void VIPManager::EvaluateExpirationTime() {
    // This countdown stops while the game is paused, but the time in the profile doesn't.
    expirationTime = std::min(expirationTime, SecondsLeftInProfile());

    isTimerTicking = expirationTime > 0;
    if (isTimerTicking) {
        ShowTimeLeft(expirationTime - 1);
        CallAfter(1, &VIPManager::EvaluateExpirationTime);
    } else {
        ProfileInfo::IsPlayerVIP(false);
        UpdateVipStatus(false);
        ShowBuyButton();
    }
}

void VIPManager::ShowTimeLeft(long long seconds) {
    expirationTime = seconds;
    expirationString = Clock::GetTimerString(seconds);
    const std::string text = Localizer::GetText("lblVipTimer", {expirationString});
    for (const auto& label : TimeLabels)
        if (label) label->text = text;
}

void VIPManager::ShowBuyButton() {
    btnBuyVip->Active(!IsPlayerVip() && GUIPager::ActivePageName() == "MainMenu");
}

void VIPManager::PageChanged_Handler() {
    if (IsPlayerVip() && expirationTime == 0) {  // the last second counts as over
        ProfileInfo::IsPlayerVIP(false);
        ShowTimeLeft(0);
    }
    ShowBuyButton();
    if (GUIPager::ActivePageName() == Bank::PAGE && Bank::Instance->CurrentTab() == Bank::Tab::Vip && expirationTime > 0)
        ShowTimeLeft(expirationTime - 1);  // at once, not at the next tick. The countdown is then a second short until a profile arrives
}
