/*
 * Shows one server to choose and measures how quickly the battles of its region answer. Initialize
 * takes the server and the chooser, resets the display and starts ServerStatusRequest, which asks
 * the server for its region, pings that region and tells the chooser. A click passes the server on
 * without waiting for the ping. If a step of the request fails, Ping stays at notMeasured and the
 * result stays hidden.
 */
#include "game/gui/windows/ChooseServerButton.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/web/WebRequest.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/ParamDict.h"
#include "game/gui/windows/PingIndicator.h"
#include "game/gui/windows/ServerChooser.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"

namespace Bravik::Loading {
SCENE_CLASS(ChooseServerButton, Component, lblServerName, lblPing, lblPingVal, recommendedDisabler, infoReceivedActivator, pingIndicator,
            sizeBg, OnClick)

void ChooseServerButton::Initialize(const std::vector<std::any>& parameters) {
    // The order and the exact types matter: any_cast throws std::bad_any_cast if a parameter holds
    // another type.
    server = std::any_cast<Http::Server>(parameters[0]);
    serverChooser = std::any_cast<ParamDict>(parameters[1]).Value<Ref<ServerChooser>>("ServerChooser");
    object.name = GetUniqId();
    infoReceivedActivator->Activated(false);
    IsRecommended(false);
    Ping = notMeasured;

    lblServerName->text = Localizer::GetText("lblRegion_" + GetUniqId());
    // The value is left empty here, because the number has its own label, lblPingVal.
    lblPing->text = Localizer::GetText("lblWithValue", {Localizer::GetText("lblPing"), ""});
    Run(ServerStatusRequest());
}

Vec2 ChooseServerButton::GetSize() const {
    // Dimensions of 200 x 50 with a scale of 1.5 on both axes give 300 x 75.
    return sizeBg->dimensions * Vec2{sizeBg->scale.x, sizeBg->scale.y};
}

bool ChooseServerButton::IsRecommended() const {
    // There is no separate field for this: the state of recommendedDisabler is the only record.
    return recommendedDisabler->Activated();
}
void ChooseServerButton::IsRecommended(bool on) {
    recommendedDisabler->Activated(on);
}

void ChooseServerButton::OnClick() {
    serverChooser->ServerChoosed(server);
}

// Measures the ping to the room server, because battles need a quick answer. The game server says in which region its players' battles are.
Routine ChooseServerButton::ServerStatusRequest() {
    const WebRequest request = WebRequest::Get(server.Url() + "/options/photon", {}, {.seconds = 10});
    co_await request;
    if (!request.Error().empty())
        co_return DT::LogWarning("Server {0} with Url {1} is unavalable! Error: {2}", server.region, server.Url(), request.Error());

    // An answer without a region becomes "none", which is then looked up like any other code.
    const std::string region = JsonPrefs(request.Body()).ValueString("region", "none");
    if (std::ranges::find(Realtime().regions, region, &RegionServer::code) == Realtime().regions.end())
        co_return DT::LogError("Server {0} at {1} names a wrong region: {2}", server.region, server.Url(), request.Body());

    // Turns the callback into something the routine can wait for: it rests until the callback has
    // set the number.
    const Outcome<int> answered;
    Realtime().Ping(region, [answered](int milliseconds) { answered.Set(milliseconds); });
    const int milliseconds = co_await answered.task;
    // A negative number means that no answer came.
    if (milliseconds < 0) co_return DT::LogWarning("The battles of region {0} don't answer", region);

    Ping = milliseconds;
    pingIndicator->SetPing(Ping);
    lblPingVal->text = MiscTools::GetCultureSpecificFormatOfNumber(Ping);
    // Ping is set before this call, so the chooser can already read the new value.
    serverChooser->OnServerPingReceived();
    // Comes last, when the indicator and the label both hold the new ping.
    infoReceivedActivator->Activated(true);
}
}
