#include <typeinfo>

#include "engine/base/UrlCode.h"
#include "engine/device/Device.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/requests/NamePrice.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"

// Small requests that need no screen of their own, the game server's web pages, and the texts for its errors.
namespace Http {
namespace {
Shared<Request> Make(const std::string& path, std::vector<std::pair<std::string, std::string>> fields = {}) {
    const auto request = Manager::CreateRequest(path);
    request->Form.fields = std::move(fields);
    return request;
}

Task<> Ask(Shared<Request> request, Manager::ResultCallback result) {
    const Shared<Response> response = co_await Manager::Send(request);
    result(!response->HaveErrors, *response);
}
}

void Manager::Register(const std::string& email, ResultCallback result) {
    Ask(Make("/player/registration/register", {{"email", email}}), std::move(result));
}

void Manager::Login(const std::string& email, const std::string& password, ResultCallback result) {
    Ask(Make("/player/login", {{"email", email}, {"password", password}}), std::move(result));
}

void Manager::RateThisGame(WWWResultCallback success, WWWResultCallback failure) {
    StartAsyncRequest(Make("/player/rateGame"), std::move(success), std::move(failure));
}

void Manager::RateThisGameCancel(WWWResultCallback success, WWWResultCallback failure) {
    StartAsyncRequest(Make("/player/rateGameCancel"), std::move(success), std::move(failure));
}

void Manager::ChangeNickName(const std::string& nick, WWWResultCallback success, WWWResultCallback failure) {
    const auto request = Make("/player/changeNickName", {{"nick", nick}});
    if (const auto& price = GameData::changeNickPrice) Checkout::NamePrice(request->Form, *price);
    StartAsyncRequest(request, std::move(success), std::move(failure));
}

// The player wants to choose a name later.
void Manager::RejectNickName(ResultCallback result) {
    Ask(Make("/player/rejectNickName"), std::move(result));
}

void Manager::FuelForInvite(ResultCallback result) {
    Ask(Make("/shop/fuelForInvite"), std::move(result));
}

void Manager::ReportStats(const std::string& location, const std::string& action,
                          const std::vector<std::pair<std::string, std::string>>& pairs) {
    const auto request = Make(
        "/player/log",
        {{"location", location}, {"action", action}, {"timestamp", std::to_string(static_cast<long long>(GameData::CurrentTimeStamp()))}});
    for (const auto& [name, value] : pairs) request->Form.Add(name, value);
    StartAsyncRequest(request);
}

void Manager::ReportException(const std::string& action, const std::exception& exception) {
    ReportStats("Exception", action, {{"Message", exception.what()}, {"Source", typeid(exception).name()}});
}

void Manager::OpenURL(const std::string& path) {
    dbg("Opening URL: " + CurrentServer() + path);
    Device::OpenLink(CurrentServer() + path + "?token=" + UrlEncoded(SessionToken()));
}

std::string Manager::LocalizeServerErrCode(int code) {
    const std::string number = std::to_string(code);
    if (!Localizer::Loaded()) return "Error " + number;
    const std::string key = "serverErrCode_" + number;
    return Localizer::ContainsKey(key) ? Localizer::GetText(key) : Localizer::GetText("ApplicationError", {number});
}
}
