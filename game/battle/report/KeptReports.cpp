#include "game/battle/report/KeptReports.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/EventBatch.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"

namespace Http {
namespace {
constexpr const char* preference = "KeptReports";  // a list of {"host", "player", "battle", "events"}, the oldest first

Json Load() {
    try {
        const Json list = Preferences::Has(preference) ? ParseJson(Preferences::GetText(preference)) : Json::array();
        if (list.is_array()) return list;
    } catch (const std::exception& error) {
        DT::LogError("The kept battle reports can't be read: {0}", error.what());
    }
    return Json::array();
}

void Store(const Json& list) {
    list.empty() ? Preferences::Delete(preference) : Preferences::SetText(preference, ToJsonString(list));
    Preferences::Flush();
}

// Identifies the host of this game's servers: the preference that keeps the device's id has a different name for each host.
std::string ThisHost() {
    return ProfileInfo::DeviceGuidKey();
}

// Another host's players and battles may have the same numbers. Reports from older versions name no host and count as this one's.
bool IsForThisHost(const Json& report) {
    return report.value("host", ThisHost()) == ThisHost();
}

bool IsOf(int battleId, const Json& report) {
    return report.value("battle", 0) == battleId && IsForThisHost(report);
}

Json Without(Json list, int battleId) {
    Json others = Json::array();
    for (Json& report : list)
        if (!IsOf(battleId, report)) others.push_back(std::move(report));
    return others;
}
}

void KeptReports::WhenWoken() {
    constexpr double interval = 5;
    CallEvery(interval, &KeptReports::SendNext, /*first=*/interval);
}

// There are only ever a few, because no battle begins without the server.
void KeptReports::Keep(int battleId, const std::vector<std::string>& events) {
    constexpr size_t most = 10;
    Json list = Without(Load(), battleId);
    if (list.size() >= most) list.erase(list.begin());
    list.push_back({{"host", ThisHost()}, {"player", ProfileInfo::profileId}, {"battle", battleId}, {"events", events}});
    Store(list);
}

void KeptReports::Forget(int battleId) {
    if (Preferences::Has(preference)) Store(Without(Load(), battleId));
}

std::string KeptReports::Battles() {
    std::string ids;
    for (const Json& report : Load())
        if (IsForThisHost(report)) ids += (ids.empty() ? "" : ",") + std::to_string(report.value("battle", 0));
    return ids;
}

// While the battle that has just ended is being reported, an older report would only delay it.
void KeptReports::SendNext() {
    if (sending || !Preferences::Has(preference) || Manager::SessionToken().empty() || BattleServer::Instance()->IsWaitingForBattleEnd())
        return;
    // After a failure it is the next report's turn, so that none holds up the others.
    Json list = Load();
    const auto last = std::ranges::find_if(list, [&](const Json& report) { return IsOf(failed, report); });
    if (last != list.end()) std::rotate(list.begin(), last + 1, list.end());
    const auto own = std::ranges::find_if(
        list, [](const Json& report) { return report.value("player", 0) == ProfileInfo::profileId && IsForThisHost(report); });
    if (own == list.end()) return;

    sending = own->value("battle", 0);
    sentCount = SendEventBatch(sending, own->value("events", std::vector<std::string>()), {this, &KeptReports::OnAnswered},
                               {this, &KeptReports::OnFailed});
}

// A long battle has more events than fit into one batch. The next batch follows at once.
void KeptReports::OnAnswered() {
    Json list = Load();
    const int battleId = std::exchange(sending, 0);
    const auto answered = std::ranges::find_if(list, [&](const Json& report) { return IsOf(battleId, report); });
    if (answered == list.end()) return;
    Json& events = (*answered)["events"];
    if (events.size() <= sentCount) return Forget(battleId);
    events.erase(events.begin(), events.begin() + long(sentCount));
    Store(list);
    SendNext();
}

// While the server is unreachable, the report is kept. A report that the server refuses, because it doesn't know the battle, is dropped: it
// would be refused every time.
void KeptReports::OnFailed(const Response& answer) {
    const int battleId = failed = std::exchange(sending, 0);
    const bool isRefused = answer.status == 0;  // the answer's own status, not HTTP's
    if (isRefused && answer.ServerError == Error::InternalInvalidParameters) Forget(battleId);
}
}
