#include "game/services/analytics/BravikAppsFlyerTrackerCallbacks.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/platform/Tracker.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"

SCENE_CLASS(BravikAppsFlyerTrackerCallbacks, Component)

std::string BravikAppsFlyerTrackerCallbacks::conversionData;

static constexpr EventId occasions[] = {EventId::AfterHangarInit, EventId::ProfileInfoLoadedFromServer};

void BravikAppsFlyerTrackerCallbacks::WhenWoken() {
    Tracker::Of(Tracker::Kind::Attribution).conversionDataReceived += {this, &BravikAppsFlyerTrackerCallbacks::didReceiveConversionData};
}

void BravikAppsFlyerTrackerCallbacks::BeforeFirstFrame() {
    for (const EventId id : occasions) Dispatcher::Subscribe(id, this, &BravikAppsFlyerTrackerCallbacks::Report);
}

Task<> BravikAppsFlyerTrackerCallbacks::Report() {
    if (networkTransferInProgress || Preferences::GetInt(PREFS_KEY) != 0 || conversionData.empty()) co_return;

    const auto request = Http::Manager::CreateRequest("/appsflyer/conversion");
    request->Form.Add("conversionData", conversionData);
    networkTransferInProgress = true;
    const auto response = co_await Http::Manager::Send(request);
    networkTransferInProgress = false;  // safe even if the scene is gone, because the task keeps this object's memory
    if (response->HaveErrors) co_return DT::LogError("BravikAppsFlyerTrackerCallbacks: error while sending conversion data.");

    Preferences::SetInt(PREFS_KEY, 1);
    if (!Alive()) co_return;
    for (const EventId id : occasions) Dispatcher::Unsubscribe(id, this, &BravikAppsFlyerTrackerCallbacks::Report);
}
