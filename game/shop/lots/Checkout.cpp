#include "game/shop/lots/Checkout.h"

#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"

namespace Checkout {
bool AffordsOrGoesToBank(const ProfileInfo::Price& price) {
    if (price.PlayerHasThisMoney()) return true;
    GUIPager::SetActivePage("Bank");  // Stand-in: Bank::GoToBank, at the currency's tab
    return false;
}

bool IsBusy() {
    return HangarController::Instance && HangarController::Instance->isWaitingForSaving;
}

static Task<> Exchange(Ref<HangarController> hangar, Shared<Http::Request> request, Callback callback) {
    hangar->isWaitingForSaving = true;
    const auto response = co_await Http::Manager::Send(request);
    if (response->HaveErrors) ProfileInfo::SaveToServer();
    if (!hangar) co_return;
    hangar->isWaitingForSaving = false;
    callback(!response->HaveErrors, *response);
}

void Send(const Shared<Http::Request>& request, Callback callback) {
    Exchange(HangarController::Instance, request, std::move(callback));
}

void TellFailure(const Http::Response& response, const Handler<>& closed) {
    const std::string text = Localizer::GetText("ApplicationError", {std::to_string(static_cast<int>(response.ServerError))});
    MessageBox::Show({.type = MessageBox::Type::Info, .text = text, .answerCallback = {}, .callback = closed});
}
}
