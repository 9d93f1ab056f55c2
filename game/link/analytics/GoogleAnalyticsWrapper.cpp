/*
 * Turns events, screens, purchases and timings into named fields and hands them to two trackers.
 * One is reached directly, the other through the GoogleAnalytics component, which has to be awake
 * for its hits to be sent. IsSilent is checked before anything is sent: in SendToBoth or, for
 * screens, in LogScreen itself.
 */
#include "game/link/analytics/GoogleAnalyticsWrapper.h"

#include "engine/device/Device.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Json.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

namespace {
constexpr const char* transactionField = "itemTransactionID";  // contains a receipt, which must not be logged

bool IsSilent() {
    return Device::DebugBuild() || GameData::IsGame(Game::XiaomiBuild);
}

void SendHit(const char* hitType, Tracker::Values fields) {
    if (GoogleAnalytics::Instance) return GoogleAnalytics::Instance->Send(hitType, std::move(fields));
    // Without the component only this hit is lost, since the callers have already served the
    // Events tracker. The fields are rebuilt as JSON for the log, leaving out the receipt.
    Json shown = Json::object();
    for (const auto& [name, value] : fields)
        if (name != transactionField) std::visit([&](const auto& plain) { shown[name] = plain; }, value);
    DT::LogError("The instance of GoogleAnalytics is missing, so this {0} is ignored: {1}", hitType, ToJsonString(shown));
}

void SendToBoth(const char* eventName, const char* hitType, Tracker::Values fields) {
    if (IsSilent()) return;
    // The fields are moved only for the second receiver. Moving them here would leave nothing for
    // SendHit.
    Tracker::Of(Tracker::Kind::Events).Send(eventName, fields);
    SendHit(hitType, std::move(fields));
}
}

void GoogleAnalyticsWrapper::LogEvent(const CustomEventHitBuilder& builder) {
    const EventHit& hit = builder.ToEventHitBuilder();
    SendToBoth("LogEvent", "event",
               {{"eventCategory", hit.category}, {"eventAction", hit.action}, {"eventLabel", hit.label}, {"eventValue", hit.value}});
}

void GoogleAnalyticsWrapper::LogScreen(const std::string& title) {
    // Screens bypass SendToBoth because the Events tracker gets the title as the event's name and
    // no fields, so they need their own check.
    if (IsSilent()) return;
    Tracker::Of(Tracker::Kind::Events).Send(title);
    SendHit("screen", {{"screenName", title}});
}

void GoogleAnalyticsWrapper::LogScreen(GAScreens screen) {
    LogScreen(EnumExtensions::ToFriendlyString(screen));
}

void GoogleAnalyticsWrapper::LogItem(const Item& item) {
    SendToBoth("LogItem", "item",
               {{transactionField, item.transactionId},
                {"itemAction", item.name},  // the reports have the name under this key
                {"itemSKU", item.sku},
                {"itemPrice", item.price},
                {"itemCategory", item.category},
                {"itemQuantity", item.quantity},
                {"itemCurrencyCode", item.currencyCode}});
}

void GoogleAnalyticsWrapper::LogTiming(const std::string& category, long long milliseconds, const std::string& name,
                                       const std::string& label) {
    SendToBoth("LogTiming", "timing",
               {{"timingCategory", category}, {"timingInterval", milliseconds}, {"timingName", name}, {"timingLabel", label}});
}
