// What the owner sends about the vehicle, and how the others show it. Movement is sent ten times a second in the stream of its view. Other
// values are properties: of the player, or of the room for a bot.

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/VehicleController.h"

bool VehicleController::IsPossible(Vec3 position, Quat rotation) {
    constexpr float edgeOfTheWorld = 100'000;                                             // metres
    const auto isInWorld = [](float value) { return std::abs(value) < edgeOfTheWorld; };  // also false for NaN
    const float length = Dot(rotation, rotation);
    return isInWorld(position.x) && isInWorld(position.y) && isInWorld(position.z) && length > 0.9f && length < 1.1f;
}

void VehicleController::WriteState(NetValue::Array& state) {
    state = {object.Position(), object.Rotation(), rb ? rb->Velocity() : Vec3{}, isAvailable};
    if (Turret()) state.push_back(Turret()->pose.rotation.EulerAngles().y);
}

void VehicleController::ReadState(const NetValue::Array& told, double sendTime) {
    if (IsMine()) return;
    CloneStates::State state;
    state.timestamp = sendTime;
    state.pos = told.at(0).As<Vec3>();
    state.rot = told.at(1).As<Quat>();
    state.vel = told.at(2).As<Vec3>();
    state.isAvailable = told.at(3).As<bool>();
    if (Turret()) state.tRot = told.at(4).As<float>();
    cloneStates->StoreState(state);
}

// A vehicle that respawns appears at once. Nobody may see it on its way there from its wreck.
void VehicleController::MoveClone() {
    const auto& states = cloneStates->All();
    if (states.empty()) return;
    if (cloneStates->IsRespawned()) cloneStates->ForgetBufferedStates();
    if (!cloneStates->IsLockedAvailability()) IsAvailable(Lives::Follow(*this, states.front().isAvailable));

    const auto shown = IsExploded() ? states.front() : cloneStates->StateToShow();  // a destroyed vehicle isn't interpolated
    object.Position(shown.pos);
    object.Rotation(shown.rot);
    rb->Velocity(shown.vel);
    if (Turret()) Turret()->pose.rotation = Quat::Euler(0, shown.tRot, 0);
}

void VehicleController::StoreCloneRotation() {
    cloneStates->spin.Store(object.Rotation());
}

bool VehicleController::IsHeard() const {
    return m_isInitialized && !cloneStates->All().empty();
}

void VehicleController::StoreVehiclePosition() {
    const Vec3 position = object.Position();
    if (!Near(position, storedVehiclePosition)) Odometer += Distance(position, storedVehiclePosition) * OdometerRatio();
    storedVehiclePosition = position;
}

// ---- Values

// A bot's values are properties of the room, so their keys contain its number.
void VehicleController::SetPropertyKeys() {
    if (IsBot()) {
        beforeKey = RoomKey::ofBot;
        afterKey = std::to_string(data->playerId);
    }
}

void VehicleController::Publish(const std::string& key, NetValue value) {
    const NetValue::Table changed{{PropertyKey(key), std::move(value)}};
    IsBot() ? Realtime().SetRoomProperties(changed) : Realtime().SetPlayerProperties(changed);
}

void VehicleController::PublishArmor() {
    Publish(KeyForHealth, Armor());
}

void VehicleController::SetStartBotProperties(const NetValue& armor, const NetValue& count) {
    NetValue::Table start = {{PropertyKey(KeyForHealth), armor}};
    for (const auto& [key, figure] : PlayerStat::figures) start[PropertyKey(key)] = count;
    Realtime().SetRoomProperties(start);
}

// A vehicle that is created late starts with what its owner has already published.
void VehicleController::FillVehicleData() {
    const Room* room = Realtime().CurrentRoom();
    if (!room || !BattleController::Instance) return;
    const auto player = room->players.find(data->playerId);
    if (player != room->players.end()) BattleController::Instance->OnPlayerPropertiesChanged(data->playerId, player->second.properties);
}

void VehicleController::CheckAllBotStats() {
    for (const auto& [key, figure] : PlayerStat::figures) {
        const int* told = RoomProperties::Here().OfBot(PropertyKey(key)).Get<int>();
        BattleController::ApplyProperty(this, key, told ? *told : 0);
    }
}

void VehicleController::TryGetBotParams() {
    const NetValue& armor = RoomProperties::Here().OfBot(PropertyKey(KeyForHealth));
    if (!armor.IsNone() && BattleController::Instance)
        BattleController::Instance->OnPlayerPropertiesChanged(data->playerId, {{KeyForHealth, armor}});
}

// Takes the values that a bot got while it was being created. Later changes come from the battle controller.
void VehicleController::RoomPropsChanged() {
    Dispatcher::Unsubscribe(EventId::NetRoomCustomPropertiesChanged, {this, &VehicleController::RoomPropsChanged});
    CheckAllBotStats();
}
