#include "game/link/requests/HttpRequest.h"

#include "engine/device/Log.h"
#include "engine/net/Digest.h"
#include "game/foundation/options/GameData.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/services/analytics/GooglePlayGames.h"
#include "game/social/networks/SocialSettings.h"

namespace {
// Who asks, after what is asked.
void AddCommonFields(WebForm& form) {
    form.Add("application", GameData::GetBundleId());
    form.Add("version", GameData::GetBundleVersion());
    form.Add("device", ProfileInfo::AppGuid());
    if (const auto player = GooglePlayGames::SignedInPlayer(); player && !GameData::IsGame(Game::AmazonBuild))
        form.Add("googlePlus", *player);
    for (const auto& [name, value] : SocialSettings::GetAuthParams()) form.Add(name, value);
    form.Add("platform", "android");
    form.Add("market", GameData::IsGame(Game::AmazonBuild) ? "amazon" : GameData::IsGame(Game::XiaomiBuild) ? "xiaomi" : "google");
    if (const std::string& token = Http::Manager::SessionToken(); !token.empty()) form.Add("token", token);
    Http::Manager::RequestNum(Http::Manager::RequestNum() + 1);
    form.Add("requestNum", std::to_string(Http::Manager::RequestNum()));
}

std::string ForLog(const WebForm& form) {
    std::string lines;
    for (const auto& [name, value] : form.fields)
        if (name != "token" && name != "password") lines += "\n" + name + "=" + value;
    return lines;
}
}

WebRequest Http::Request::CreateWWW() {
    AddCommonFields(Form);
    if (GameData::AuthenticationKey().empty()) Manager::dbgWarn("The settings hold no signing key");
    Headers[Manager::signatureHeader] = computeRequestHash(GameData::AuthenticationKey(), Form);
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
