#include "game/bots/population/BotDispatcher.h"

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "engine/physics/Layers.h"
#include "engine/rooms/NetworkView.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BotDispatcher, Component)

std::map<BotBehaviours, int> BotDispatcher::botTypePriorities;

int BotDispatcher::BotsCommonMask() {
    return Layers::Mask({"Bot1", "Bot2", "Bot3", "Bot4", "Bot5", "Bot6", "Bot7", "Bot8", "Bot9"});
}

int BotDispatcher::GetNewBotLayer() {
    int taken = 0;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle) taken |= Layers::Bit(vehicle->ownLayer);
    for (int layer = Layers::Named("Bot1"); layer <= Layers::Named("Bot9"); ++layer)
        if (!(taken & Layers::Bit(layer))) return layer;
    DT::LogError("Cannot get new bot layer (all layers are busy)");
    return 0;
}

int BotDispatcher::GetBotsLayerMaskForTeam(int teamId) {
    int mask = 0;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle && IsBotId(id) && vehicle->ownLayer != 0 && vehicle->data->teamId == teamId) mask |= Layers::Bit(vehicle->ownLayer);
    return mask;
}

void BotDispatcher::RemoveBot(const Ref<VehicleController>& bot, bool) {
    if (!Realtime().IsMaster()) return DT::LogError("Only master can add/remove bots");
    if (bot->IsBot()) bot->NetView->DestroyForAll();
}
