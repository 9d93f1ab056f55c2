#include "game/shop/lots/Checkout.h"

#include "engine/web/WebForm.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/shop/bank/Bank.h"

namespace Checkout {
bool AffordsOrGoesToBank(const ProfileInfo::Price& price, Voice voice) {
    if (price.PlayerHasThisMoney()) return true;
    Bank::GoToBank(price.currency, voice == Voice::Speaks);
    return false;
}

bool IsBusy() {
    return HangarVisit::current && HangarVisit::current->isWaitingForSaving;
}

static Task<> Exchange(Ref<HangarVisit> hangar, Shared<Http::Request> request, Waiting showWaiting, Callback callback,
                       std::function<void()> announce) {
    hangar->isWaitingForSaving = true;
    showWaiting(true);
    const auto response = co_await Http::Manager::Send(request);
    if (response->HaveErrors) ProfileInfo::FetchAfter(0);
    if (hangar) {
        hangar->isWaitingForSaving = false;
        showWaiting(false);
        callback(!response->HaveErrors, *response);
    }
    if (announce && !response->HaveErrors) announce();
}

void Send(const Shared<Http::Request>& request, Waiting showWaiting, Callback callback, std::function<void()> announce) {
    Exchange(HangarVisit::current, request, std::move(showWaiting), std::move(callback), std::move(announce));
}
}
