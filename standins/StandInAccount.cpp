#include "standins/StandInAccount.h"

#include <ctime>

#include "engine/device/Log.h"
#include "engine/web/WebRequest.h"
#include "standins/ConsentSheet.h"

using StandIns::Json;

static constexpr WebLimits limits{.seconds = 10, .bytes = 1 << 20};
static constexpr long long tokenSeconds = 1800;  // after that, a kit refreshes it

// The text under a key; empty if there is none.
static std::string TextAt(const Json& object, const char* key) {
    return object.is_object() && object.contains(key) && object[key].is_string() ? object[key].get<std::string>() : "";
}

StandInAccount::StandInAccount(std::string name) : network(std::move(name)) {
    const Json state = StandIns::Recall(network);
    if (state.empty()) return;
    try {
        token = {state.at("user"), state.at("token"), state.at("permissions"), state.at("expires")};
        Log::KeepSecret(token->text);
    } catch (const Json::exception&) {
        Log::Warning("The stand-in for " + network + " has forgotten its login");
    }
}

void StandInAccount::Save() const {
    Json state = Json::object();
    if (token) state = {{"user", token->userId}, {"token", token->text}, {"permissions", token->permissions}, {"expires", token->expires}};
    StandIns::Remember(network, state);
}

// ---- The login

Task<SocialKit::Result> StandInAccount::LogIn(std::vector<std::string> permissions) {
    const Result agreed = co_await Confirm("standInLogIn");
    co_return agreed.Succeeded() ? co_await LogInSilently(permissions) : agreed;
}

Task<SocialKit::Result> StandInAccount::LogInSilently(std::vector<std::string> permissions) {
    // The user who logged in before, otherwise the one named in `user.json`, otherwise Anna.
    constexpr const char* anna = "101";
    const std::string chosen = token ? token->userId : TextAt(StandIns::Recall("user"), "id");
    const Arguments who = {{"network", network}, {"user", chosen.empty() ? anna : chosen}};
    const Result result = co_await Send("/login", who);
    if (!result.Succeeded()) co_return result;

    const Json answer = Json::parse(result.body, nullptr, false);
    if (TextAt(answer, "id").empty() || TextAt(answer, "token").empty()) co_return Result{.error = "the network's answer is no login"};
    token = {TextAt(answer, "id"), TextAt(answer, "token"), permissions, std::time(nullptr) + tokenSeconds};
    Log::KeepSecret(token->text);
    Save();
    co_return Result{};
}

void StandInAccount::LogOut() {
    token.reset();
    Save();
}

// ---- The network

Task<SocialKit::Result> StandInAccount::Send(std::string path, Arguments arguments) {
    WebForm form;
    form.fields = std::move(arguments);
    const auto request = WebRequest::Post(StandIns::Setting("networks") + path, form, {}, limits);
    co_await NextFrame;  // as with a real network, the answer never arrives within the call
    co_await request;
    co_return Result{.error = request.Error(), .body = request.Body()};
}

Task<SocialKit::Result> StandInAccount::Call(std::string method, Arguments arguments) {
    if (token) arguments.emplace_back("access_token", token->text);
    // Facebook's methods begin with a slash, as in "/me".
    return Send("/" + network + "/method/" + method.substr(method.starts_with('/')), std::move(arguments));
}

// ---- Its dialogs

Task<SocialKit::Result> StandInAccount::Confirm(std::string questionKey, std::string subject) {
    const Consent consent = co_await ConsentSheet::Ask({"standIn_" + network, questionKey, subject, "icoFriends"});
    co_return Result{.error = consent == Consent::Fail ? "the network has failed" : "", .cancelled = consent == Consent::Cancel};
}

Task<SocialKit::Result> StandInAccount::CallIfAgreed(std::string questionKey, std::string subject, std::string method,
                                                     Arguments arguments) {
    const Result agreed = co_await Confirm(questionKey, subject);
    co_return agreed.Succeeded() ? co_await Call(method, arguments) : agreed;
}

Task<SocialKit::Result> StandInAccount::Invite(std::string message) {
    return CallIfAgreed("standInInvite", message, "dialog.invite", {{"text", message}});
}

Task<SocialKit::Result> StandInAccount::Post(std::string text, Arguments details) {
    details.emplace_back("text", text);
    return CallIfAgreed("standInPost", text, "dialog.post", std::move(details));
}
