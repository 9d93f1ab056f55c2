#include "game/battle/connection/SecondSelf.h"

#include "engine/device/Device.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/TankData.h"
#include "game/battle/report/BattleServer.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"

using Disconnect::BattleConnectManager;

bool LeaveForSecondSelf(const TankData& other) {
    const bool isOwn =
        other.profileId != 0 && other.profileId == ProfileInfo::profileId && other.playerId != Realtime().LocalPlayerNumber();
    if (!isOwn || !Http::BattleServer::Instance()->playsElsewhere || Device::DebugBuild()) return false;
    Http::Manager::ReportStats("battle", "playerWithSameIdAlreadyConnected", {{"tankId", std::to_string(ProfileInfo::currentVehicle)}});
    if (other.playerId > Realtime().LocalPlayerNumber() || BattleController::PlayerInBattle()) return false;
    if (BattleConnectManager::Instance) BattleConnectManager::Instance->ForcedDisconnect();
    return true;
}
