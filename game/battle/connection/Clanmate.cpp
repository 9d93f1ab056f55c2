#include "game/battle/connection/Clanmate.h"

#include <algorithm>
#include <vector>

#include "engine/net/RealtimeClient.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/PlayerStat.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"

namespace {
std::vector<Ref<VehicleController>> undecided;

// Asks until it gets an answer. If a failure counted as a no, the other player would be an enemy here, while their device sees a friend.
Task<bool> IsMember(Ref<VehicleController> vehicle, std::string room) {
    constexpr double longestPause = 30;  // seconds
    for (double pause = 2; vehicle; pause = std::min(2 * pause, longestPause)) {
        const auto request = Http::Manager::CreateRequest("/player/info");
        request->Form.Add("playerId", std::to_string(vehicle->data->profileId));
        request->Form.Add("room", room);
        const auto answer = co_await Http::Manager::Send(request);
        if (!answer->HaveErrors) co_return answer->Prefs.ValueBool("player/isClanmate");
        if (answer->ServerError == Http::Error::InternalInvalidParameters) break;  // there is no such player
        co_await Seconds(pause);
    }
    co_return false;
}
}

Task<> ConfirmClanmate(Ref<VehicleController> vehicle) {
    const auto& own = ProfileInfo::Clan();
    const Room* room = Realtime().CurrentRoom();
    if (!own || !room || vehicle->IsMine() || vehicle->data->clanName != own->name || !GameData::IsMode(GameData::GameMode::Deathmatch))
        co_return;
    const std::string clan = std::exchange(vehicle->data->clanName, "");
    undecided.push_back(vehicle);
    const bool isOne = co_await IsMember(vehicle, room->name);
    std::erase_if(undecided, [&](const auto& one) { return !one || one == vehicle; });
    if (!isOne || !vehicle) co_return;

    vehicle->data->clanName = vehicle->statistics->clanName = clan;
    // The vehicle changes sides and so its physics layer, but a destroyed one stays in the parallel world.
    vehicle->SetMembership();
    vehicle->layers->IsInParallelWorld(!vehicle->IsAvailable());
    Dispatcher::Send(EventId::SideChanged, AboutPlayer{vehicle->data->playerId});
}

bool MayBeClanmate(const Ref<VehicleController>& vehicle) {
    return std::ranges::count(undecided, vehicle);
}
