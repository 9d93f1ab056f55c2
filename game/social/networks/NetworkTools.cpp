#include "game/social/networks/NetworkTools.h"

#include <algorithm>
#include <set>

#include "engine/base/BackgroundWork.h"
#include "engine/base/Base64.h"
#include "engine/content/Resources.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/SocialSettings.h"

namespace NetworkTools {
static Task<SocialKit::Result> ResultInTime(Task<SocialKit::Result> call) {
    co_return (co_await InTime(call)).value_or(SocialKit::Result{.error = "the network doesn't answer"});
}

Task<SocialKit::Result> Ask(SocialKit& kit, std::string method, SocialKit::Arguments arguments) {
    return ResultInTime(kit.Api(std::move(method), std::move(arguments)));
}

// ---- Answers

Json Parse(const std::string& text) try { return ParseJson(text); } catch (const std::exception&) {
    return nullptr;
}

std::vector<std::string> Texts(const Json& list, const std::string& key) {
    std::vector<std::string> texts;
    if (!list.is_array()) return texts;
    for (const Json& element : list)
        if (auto text = key.empty() ? FromJson<std::string>(element).value_or("") : JsonPrefs(element).ValueString(key); !text.empty())
            texts.push_back(std::move(text));
    return texts;
}

std::string Joined(const std::vector<std::string>& texts) {
    std::string joined;
    for (const std::string& text : texts) joined += (joined.empty() ? "" : ",") + text;
    return joined;
}

void KeepOutOfLog(const std::string& secret) {
    static std::set<std::string> known;  // the same token comes with every request
    if (known.insert(secret).second) Log::KeepSecret(secret);
}

// ---- Configuration

std::string Address(const std::string& name) {
    return ServerSettings::Current().Service(name);
}

JsonPrefs SettingsAsset(const std::string& name) {
    const auto text = Resources::Read(name, "json");
    return text ? JsonPrefs(*text) : JsonPrefs();
}

std::string GameGroup(const std::string& network) {
    return JsonPrefs(GameData::socialGroups).ValueString(network);
}

// ---- Rewards

bool HasJoined() {
    return std::ranges::count(ProfileInfo::socialActivity, SocialAction::joined) > 0;
}

void ReportJoined() {
    if (const auto hub = SocialSettings::Instance(); hub && !HasJoined()) hub->ReportSocialActivity(SocialAction::joined);
}

void ClaimFuelForInvite(GAEvent::Action how, Handler<> granted) {
    const auto answered = [how, granted](bool isGranted, const Http::Response&) {
        if (!isGranted) return;
        GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                             .SetParameter(GAEvent::Category::FuelBuying)
                                             .SetParameter(how)
                                             .SetPlayerLevelLabel()
                                             .SetValue(ProfileInfo::Gold()));
        granted();
    };
    // The manager outlives every scene, so the handler does, too.
    Http::Manager::FuelForInvite({&*Http::Manager::Instance(), answered});
}

// ---- Pictures

Task<std::string> Encode(Image picture, PictureFormat format) {
    BackgroundWork<std::string> work([picture = std::move(picture), format](auto&) {
        const auto file = format == PictureFormat::Png ? picture.Png() : picture.Jpeg();
        return file.empty() ? std::string() : Base64Encode({reinterpret_cast<const char*>(file.data()), file.size()});
    });
    while (!work.Done()) co_await NextFrame;
    co_return work.Take();
}
}
