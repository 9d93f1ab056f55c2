#include "game/shop/lots/Checkout.h"

#include "engine/web/WebForm.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/shop/bank/Bank.h"

namespace Checkout {
static constexpr double SecondsBetweenFetches = 3;

bool AffordsOrGoesToBank(const ProfileInfo::Price& price, Voice voice) {
    if (price.PlayerHasThisMoney()) return true;
    Bank::GoToBank(price.currency, voice == Voice::Speaks);
    return false;
}

void NamePrice(WebForm& form, const ProfileInfo::Price& price) {
    form.Add("shown" + ToString(price.currency), std::to_string(price.value));
}

bool IsBusy() {
    return HangarController::Instance && HangarController::Instance->isWaitingForSaving;
}

// During a battle, the game server doesn't know the player's earnings yet, and a fetched profile would erase them. So wait for the hangar.
static Task<> FetchAfter(double seconds) {
    co_await RealSeconds(seconds);
    co_await Until{[] { return !HangarController::IsLeft(); }};
    FetchProfile();
}

static void RetryUnlessFetched(const Http::Response&, bool isFetched) {
    if (!isFetched) FetchAfter(SecondsBetweenFetches);
}

void FetchProfile() {
    ProfileInfo::SaveAndFetch(&RetryUnlessFetched);
}

static Task<> Exchange(Ref<HangarController> hangar, Shared<Http::Request> request, Waiting showWaiting, Callback callback,
                       std::function<void()> announce) {
    hangar->isWaitingForSaving = true;
    showWaiting(true);
    const auto response = co_await Http::Manager::Send(request);
    if (response->HaveErrors) FetchAfter(0);
    if (hangar) {
        hangar->isWaitingForSaving = false;
        showWaiting(false);
        callback(!response->HaveErrors, *response);
    }
    if (announce && !response->HaveErrors) announce();
}

void Send(const Shared<Http::Request>& request, Waiting showWaiting, Callback callback, std::function<void()> announce) {
    Exchange(HangarController::Instance, request, std::move(showWaiting), std::move(callback), std::move(announce));
}

void TellFailure(const Http::Response& response, const Handler<>& closed) {
    const std::string text = Http::Manager::LocalizeServerErrCode(response.ServerError);
    MessageBox::Show({.type = MessageBox::Type::Info, .text = text, .answerCallback = {}, .callback = closed});
}
}
