#include "game/hud/chat/BattleChatPanelItemData.h"

#include "engine/objects/Now.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

bool BattleChatPanelItemData::IsLive() const {
    return Now::realTime < showingTime + GameData::battleChatPanelItemLiveTime;
}

std::string BattleChatPanelItemData::Country() const {
    const auto sender = BattleController::Vehicle(netPlayerId);
    if (!sender) DT::LogWarning("There isn't player {0} in BattleController.allVehicles!", netPlayerId);
    return sender && !sender->data->hideMyFlag ? Lowered(sender->data->country) : "xx";
}

std::string BattleChatPanelItemData::ChatMessage() const {
    return Localizer::GetText(Format("battleChatCommand_{0}", int(messageId)));
}

const std::string& BattleChatPanelItemData::NameOf(int playerId, std::optional<std::string>& cached) {
    if (!cached) {
        const auto vehicle = BattleController::Vehicle(playerId);
        cached = vehicle ? vehicle->data->playerName : "";
    }
    return *cached;
}
