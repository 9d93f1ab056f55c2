#include "game/gui/windows/ServerChooser.h"

#include <algorithm>
#include <climits>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/ChooseServerButton.h"
#include "game/gui/windows/StartUpMessages.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"

namespace Bravik::Loading {
SCENE_CLASS(ServerChooser, Component, wrapper, bg, headerBg, aligner, factory)

void ServerChooser::ClearChoose() {
    Preferences::Delete(PREFS_KEY);
    Preferences::Flush();
}

void ServerChooser::WhenWoken() {
    if (GameData::ServerDataReceived()) return;
    Dispatcher::Subscribe(EventId::AfterWebPlatformDefined, this, &ServerChooser::AfterWebPlatformDefined);
    Dispatcher::Subscribe(EventId::ResolutionChanged, this, &ServerChooser::UpdateWindow);
}

void ServerChooser::BeforeFirstFrame() {
    if (!GameData::ServerDataReceived()) Choose();
}

// Before there were regions to choose from, a device had one id. That id is now Europe's, and Europe counts as the chosen region.
static void MoveOldDeviceId() {
    if (!Preferences::Has("GUID")) return;
    Preferences::SetText("GUID_" + ToString(WorldRegion::Europe), Preferences::GetText("GUID"));
    Preferences::Delete("GUID");
    Preferences::SetInt(ServerChooser::PREFS_KEY, int(WorldRegion::Europe));
    Preferences::Flush();
}

Task<> ServerChooser::Choose() {
    co_await Until{[this] { return !Alive() || (isWebPlatformDefined && Localizer::Loaded() && BravikSplashScreen::Instance); }};
    if (!Alive()) co_return;

    const std::vector<Http::Server> servers = Http::Manager::GetAvailableServers();
    if (servers.empty()) {
        DT::LogError("No any server available for connecting!");
        co_return GameData::CriticalError(Localizer::GetText("lblNoServers"));
    }
    MoveOldDeviceId();

    const auto saved =
        std::ranges::find(servers, Preferences::GetInt(PREFS_KEY, INT_MIN), [](const Http::Server& server) { return int(server.region); });
    if (servers.size() == 1)
        ServerChoosed(servers.front());
    else if (saved != servers.end())
        ServerChoosed(*saved);
    else
        AskPlayer(servers);
}

void ServerChooser::AskPlayer(const std::vector<Http::Server>& servers) {
    wrapper->Active(true);
    BravikSplashScreen::SetActive(false);
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    factory->CreateAll(servers, Factory::Replace, ParamDict().Add("ServerChooser", Ref<ServerChooser>(this)));
    UpdateWindow();
}

void ServerChooser::ServerChoosed(const Http::Server& server) {
    DT::Log("Server choosed: {0} - {1}", server.region, server.Url());
    Preferences::SetInt(PREFS_KEY, int(server.region));
    CurrentServer = server;

    wrapper->Active(false);
    BravikSplashScreen::SetActive(true);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    Http::Manager::Region(server.region);
    Dispatcher::Send(EventId::ProfileServerChoosed);
}

// Recommends the region that answers fastest. Those that haven't answered yet count as the slowest.
void ServerChooser::OnServerPingReceived() {
    std::vector<Ref<ChooseServerButton>> rows;
    for (const auto& item : factory->Items()) rows.push_back(item.As<ChooseServerButton>());
    const auto fastest = std::ranges::min_element(rows, {}, [](const auto& row) { return row->Ping; });
    for (const auto& row : rows) row->IsRecommended(row == *fastest);
}

void ServerChooser::UpdateWindow() {
    if (!wrapper->Active()) return;
    const float header = headerBg->dimensions.y * headerBg->scale.y;
    bg->dimensions.y = (factory->ScrollableArea()->ContentLength() + header) / bg->scale.y;
    aligner->Align();
}
}
