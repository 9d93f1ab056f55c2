#include "game/link/requests/HttpRequest.h"

#include "engine/device/Log.h"
#include "engine/net/Digest.h"
#include "engine/platform/GameService.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"

namespace {
// Adds who is asking, after the request's own fields.
void AddCommonFields(WebForm& form) {
    OrderedMap<std::string, std::string> fields;  // a network's field may replace one of the game's
    fields["application"] = GameData::GetBundleId();
    fields["version"] = GameData::GetBundleVersion();
    fields["device"] = ProfileInfo::AppGuid();
    if (const auto player = GameService::Current().SignedInPlayer(); player && !GameData::IsGame(Game::AmazonBuild))
        fields["googlePlus"] = *player;
    for (const auto& [name, value] : SocialLogin::GetSocialService().GetAuthParams()) fields[name] = value;
    fields["platform"] = "android";  // even on a computer, which simulates a phone
    fields["market"] = GameData::IsGame(Game::AmazonBuild) ? "amazon" : GameData::IsGame(Game::XiaomiBuild) ? "xiaomi" : "google";
    if (const std::string& token = Http::Manager::SessionToken(); !token.empty()) fields["token"] = token;
    Http::Manager::RequestNum(Http::Manager::RequestNum() + 1);
    fields["requestNum"] = std::to_string(Http::Manager::RequestNum());
    for (const auto& [name, value] : fields) form.Add(name, value);
}

// The device's id isn't listed, because the log masks it anyway.
bool IsSecret(const std::string& field) {
    return field == "token" || field == "password" || field == "receipt" || field == "socialToken" || field == "signature";
}

std::string ForLog(const WebForm& form) {
    std::string lines;
    for (const auto& [name, value] : form.fields)
        if (!IsSecret(name)) lines += "\n" + name + "=" + value;
    return lines;
}
}

WebRequest Http::Request::CreateWWW() {
    m_response = {};
    if (!Headers.contains(Manager::signatureHeader)) {
        AddCommonFields(Form);
        if (GameData::AuthenticationKey().empty()) Manager::dbgWarn("The settings hold no signing key");
        Headers[Manager::signatureHeader] = computeRequestHash(GameData::AuthenticationKey(), Form);
    }
    if (Manager::useDebugOutput) Manager::dbg("Request " + Url + ":" + ForLog(Form));
    return Result = WebRequest::Post(Url, Form, Headers);
}

const Shared<Http::Response>& Http::Request::GetResponse() {
    if (!m_response) m_response = Shared<Response>::Make(*this);
    return m_response;
}

std::string Http::Request::computeRequestHash(const std::string& key, const WebForm& form) {
    return Digest({key, form.Body()});
}
