#include "game/shop/fuel/RefillGasTank.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/layout/Layout.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/lots/Checkout.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(RefillGasTank, Component, timer, inviteBonusValue, lblRefillAllGas, inviteButtonLayout, inviteBonus, price, BuyFuel,
            InviteFriends, Cancel)

static void LogFuelBuying(GAEvent::Action action) {
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::FuelBuying)
                                         .SetParameter(action)
                                         .SetPlayerLevelLabel()
                                         .SetValue(ProfileInfo::Gold()));
}

static bool IsOpen() {
    return GUIPager::ActivePageName() == RefillGasTank::PAGE;
}

void RefillGasTank::WhenEnabled() {
    SocialSettings::OnLastInviteChanged += {this, &RefillGasTank::LastFriendInviteChanged};
    inviteBonusValue->text = "+" + std::to_string(GameData::fuelForInvite);
    Dispatcher::Subscribe(EventId::FriendInviteSuccess, this, &RefillGasTank::FriendInviteSuccess);
    Dispatcher::Subscribe(EventId::TimerTick, this, &RefillGasTank::UpdateFuel);
}

void RefillGasTank::WhenDisabled() {
    SocialSettings::OnLastInviteChanged -= {this, &RefillGasTank::LastFriendInviteChanged};
    Dispatcher::Unsubscribe(EventId::FriendInviteSuccess, this, &RefillGasTank::FriendInviteSuccess);
    Dispatcher::Unsubscribe(EventId::TimerTick, this, &RefillGasTank::UpdateFuel);
}

void RefillGasTank::ShowRefillGasTankWindow() {
    if (ProfileInfo::IsFullTank()) return;
    GUIPager::SetActivePage(PAGE);
    const int gold = ProfileInfo::GoldForFullFuelTank();
    for (const auto& label : lblRefillAllGas) label->text = Localizer::GetText("lblRefillGasTank", {std::to_string(gold)});
    if (price) price->Price(ProfileInfo::Price::Gold(gold));
    LastFriendInviteChanged();
    UpdateFuel();
}

void RefillGasTank::UpdateFuel() {
    if (ProfileInfo::IsFullTank()) {
        timer->text = GetTimeForTimer(0);
        return;
    }
    // Halves are rounded to the even second.
    const auto secondsFor = [](double cans) { return int(std::nearbyint(cans * GameData::refuellingTime)); };
    const double fuel = ProfileInfo::Fuel();
    timer->text = GetTimeForTimer(secondsFor(1 - (fuel - std::trunc(fuel))));
    refillSecondsRemainingFull = secondsFor(ProfileInfo::MaxFuel() - fuel);
}

std::string RefillGasTank::GetTimeForTimer(int seconds) {
    return Format("{0:0}:{1:00}", seconds / 60, seconds % 60);
}

void RefillGasTank::BuyFuel(Ref<ClickableItem> button) {
    if (Checkout::IsBusy()) return;
    if (ProfileInfo::Gold() < ProfileInfo::GoldForFullFuelTank()) return Bank::GoToBank(ProfileInfo::PriceCurrency::Gold);
    if (ProfileInfo::IsFullTank()) return;
    const auto lock = [button = button->object.Get<ActivatedUpDownButton>()](bool on) { button->Activated(!on); };
    const auto request = Http::Manager::CreateRequest("/shop/buyFullFuel");
    Checkout::NamePrice(request->Form, ProfileInfo::Price::Gold(ProfileInfo::GoldForFullFuelTank()));
    Checkout::Send(request, {this, lock}, {this, &RefillGasTank::OnAnswer});
}

void RefillGasTank::OnAnswer(bool isBought, const Http::Response& response) {
    if (!isBought) return TellFailure(response);
    if (IsOpen()) GUIPager::Back();  // the player may already have left the window
    LogFuelBuying(GAEvent::Action::Bought);
}

void RefillGasTank::Cancel() {
    GUIPager::Back();
    LogFuelBuying(GAEvent::Action::ClosedWindow);
}

void RefillGasTank::InviteFriends() {
    SocialSettings::GetSocialService().InviteFriend();
}

void RefillGasTank::LastFriendInviteChanged() {
    if (inviteBonus) inviteBonus->Active(SocialSettings::IsBonusForInviteAvailable());
    if (inviteButtonLayout) inviteButtonLayout->Align();
}

void RefillGasTank::FriendInviteSuccess() {
    if (IsOpen()) Cancel();
}
