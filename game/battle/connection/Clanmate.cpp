#include "game/battle/connection/Clanmate.h"

#include "engine/net/RealtimeClient.h"
#include "game/foundation/options/GameData.h"
#include "game/hud/markers/TankIndicators.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/social/clans/Clan.h"
#include "game/vehicles/base/VehicleController.h"

Task<> ConfirmClanmate(Ref<VehicleController> vehicle) {
    const auto& own = ProfileInfo::Clan();
    const Room* room = Realtime().CurrentRoom();
    if (!own || !room || vehicle->IsMine() || vehicle->data->clanName != own->name || !GameData::IsMode(GameData::GameMode::Deathmatch))
        co_return;
    const std::string clan = std::exchange(vehicle->data->clanName, "");

    const auto request = Http::Manager::CreateRequest("/player/info");
    request->Form.Add("playerId", std::to_string(vehicle->data->profileId));
    request->Form.Add("room", room->name);
    const auto answer = co_await Http::Manager::Send(request);
    const bool isOne =
        !answer->HaveErrors && answer->Prefs.ValueString("player/clan/name") == clan && answer->Prefs.ValueBool("player/isInRoom");
    if (!isOne || !vehicle) co_return;

    vehicle->data->clanName = clan;
    vehicle->SetMembership();
    vehicle->IsInParallelWorld(!vehicle->IsAvailable());
    if (vehicle->indicator) vehicle->indicator = TankIndicators::AddIndicator(vehicle);
}
