#include <charconv>

#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/RoomGuard.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/PeerText.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleValue.h"

// What vehicles' owners publish: players as properties of their own, the master for bots as properties of the room.

void BattleController::PlayerPropertiesChanged(const RoomPlayer& player, const NetValue::Table& changed) {
    OnPlayerPropertiesChanged(player.number, changed);
}

void BattleController::RoomPropertiesChanged(const NetValue::Table& written, int sender) {
    const NetValue::Table changed = RoomGuard::Accept(written, sender);
    GoldRush::RoomPropertiesChanged(changed);
    std::map<int, NetValue::Table> bots;
    for (const auto& [key, value] : changed)
        if (!value.IsNone() && key.starts_with(RoomKey::ofBot)) ConvertBotsPropertyToPlayers(key, value, bots);

    // A master who leaves on purpose writes their number here, and no place is kept for them. Nobody may write that about another player.
    if (changed.contains(RoomKey::lastMaster) && RoomProperties::Here().LastMaster() == sender)
        Disconnect::BattleConnectManager::Instance->LastMasterId = sender;
    if (changed.contains(RoomKey::goldLeader)) Dispatcher::Send(EventId::StatisticsChanged);
    for (const auto& [id, properties] : bots) OnPlayerPropertiesChanged(id, properties);
    if (!bots.empty()) Dispatcher::Send(EventId::NetRoomCustomPropertiesChanged);  // only bots' vehicles listen
}

// The key "btsc901" has the value "sc" of bot 901. Players' numbers are refused, or the master could change their vehicles.
void BattleController::ConvertBotsPropertyToPlayers(const std::string& key, const NetValue& value, std::map<int, NetValue::Table>& bots) {
    const size_t digits = std::min(key.find_first_of("0123456789"), key.size());
    const char* const end = key.data() + key.size();
    int bot = 0;
    if (std::from_chars(key.data() + digits, end, bot).ptr != end || !PlayerIds::IsBotId(bot))
        return DT::LogError("Incorrect bot playedId");
    const size_t prefix = RoomKey::ofBot.size();
    bots[bot][key.substr(prefix, digits - prefix)] = value;
}

// An invalid value doesn't keep the others from being applied.
void BattleController::OnPlayerPropertiesChanged(int playerId, const NetValue::Table& changed) {
    const auto vehicle = Vehicle(playerId);
    if (!vehicle) return;
    for (const auto& [key, value] : changed) try {
            if (!value.IsNone()) ApplyProperty(vehicle, key, value);
        } catch (const WrongType& error) {
            Refusals::Log(playerId, "Player {0} published a wrong value for {1}: {2}", playerId, key, error.what());
        }
    const auto isInTable = [](const auto& entry) { return entry.first == KeyForSettings || PlayerStat::figures.contains(entry.first); };
    if (std::ranges::any_of(changed, isInTable)) Dispatcher::Send(EventId::StatisticsChanged);
}

void BattleController::ApplyProperty(const Ref<VehicleController>& vehicle, const std::string& key, const NetValue& value) {
    const auto& data = vehicle->data;
    const auto& row = vehicle->statistics;
    if (const VehicleValue* published = VehicleValue::Published(key)) {
        using enum VehicleEffect::ParameterType;
        if (published->type == Regeneration && !vehicle->IsMine()) return;  // only its owner's device repairs it
        vehicle->SetParameter(published->type, published->FromNet(value));
        if (published->type != Armor) return;
        if (!vehicle->IsMine()) Peers::Lives::FollowArmor(*vehicle);
        Dispatcher::Send(EventId::TankHealthChanged, HealthChange{data->playerId, vehicle->Armor()});
    } else if (key == KeyForScore) {
        ScoreCounter::TakeScore(vehicle, value.As<int>());
    } else if (key == KeyForKills) {
        ScoreCounter::TakeKills(vehicle, value.As<int>());
    } else if (const auto figure = PlayerStat::figures.find(key); figure != PlayerStat::figures.end()) {
        (*row).*figure->second = ScoreCounter::Bounded(value.As<int>());
    } else if (key == KeyForSettings) {  // "name, True" if the player hides the flag
        const std::string& settings = value.As<std::string>();
        const size_t comma = settings.rfind(',');  // the name may contain commas, too
        if (comma == settings.npos) return;
        data->playerName = row->playerName = PeerText(std::string_view(settings).substr(0, comma));
        data->hideMyFlag = settings.ends_with("True");
        Dispatcher::Send(EventId::FlagSettingsChanged, AboutPlayer{data->playerId});
    }
}

void BattleController::ShowRoomInfo() {
    if (const Room* room = Realtime().CurrentRoom()) DT::Log(room->ToString());
}

void BattleController::ShowRoomCountryInfo() {
    DT::Log("Room COUNTRY INFO:");
    for (const auto& team : RoomProperties::Here().Teams()) DT::Log(team.ToString());
}
