#include "game/vehicles/base/PublishedValues.h"

#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/vehicles/base/VehicleController.h"

// A bot's values are properties of the room, so their keys contain its number.
void PublishedValues::SetPropertyKeys() {
    if (vehicle.IsBot()) {
        beforeKey = RoomKey::ofBot;
        afterKey = std::to_string(vehicle.data->playerId);
    }
}

void PublishedValues::Begin() {
    if (!vehicle.IsBot()) return FillVehicleData();
    // If the last master left while this device was still setting up their bot, the bot may already have values. A bot made here can only
    // have some that a hostile master wrote in advance.
    const bool isNew = vehicle.IsMadeHere() || RoomProperties::Here().OfBot(PropertyKey(KeyForHealth)).IsNone();
    if (vehicle.IsMine() && isNew) return SetStartBotProperties(vehicle.MaxArmor(), /*count=*/0);
    RoomPropsChanged();
    TryGetBotParams();
}

void PublishedValues::Publish(const std::string& key, NetValue value) {
    const NetValue::Table changed{{PropertyKey(key), std::move(value)}};
    vehicle.IsBot() ? Realtime().SetRoomProperties(changed) : Realtime().SetPlayerProperties(changed);
}

void PublishedValues::PublishArmor() {
    Publish(KeyForHealth, vehicle.Armor());
}

void PublishedValues::SetStartBotProperties(const NetValue& armor, const NetValue& count) {
    NetValue::Table start = {{PropertyKey(KeyForHealth), armor}};
    for (const auto& [key, figure] : PlayerStat::figures) start[PropertyKey(key)] = count;
    Realtime().SetRoomProperties(start);
}

// A vehicle that is created late starts with what its owner has already published.
void PublishedValues::FillVehicleData() {
    const Room* room = Realtime().CurrentRoom();
    if (!room || !BattleController::Instance) return;
    const auto player = room->players.find(vehicle.data->playerId);
    if (player != room->players.end())
        BattleController::Instance->OnPlayerPropertiesChanged(vehicle.data->playerId, player->second.properties);
}

void PublishedValues::CheckAllBotStats() {
    for (const auto& [key, figure] : PlayerStat::figures) {
        const int* count = RoomProperties::Here().OfBot(PropertyKey(key)).Get<int>();
        BattleController::ApplyProperty(&vehicle, key, count ? *count : 0);
    }
}

void PublishedValues::TryGetBotParams() {
    const NetValue& armor = RoomProperties::Here().OfBot(PropertyKey(KeyForHealth));
    if (!armor.IsNone() && BattleController::Instance)
        BattleController::Instance->OnPlayerPropertiesChanged(vehicle.data->playerId, {{KeyForHealth, armor}});
}

// Takes the values that a bot got before it was set up here. Later changes come from the battle controller.
void PublishedValues::RoomPropsChanged() {
    if (!std::exchange(hasReadStats, true)) CheckAllBotStats();
}
