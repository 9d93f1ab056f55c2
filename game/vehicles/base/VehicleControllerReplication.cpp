// What the owner sends about the vehicle, and how the others show it. Movement is sent ten times a second in the stream of its view. Other
// values are properties: of the player, or of the room for a bot.

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr size_t mostStates = 20;
constexpr float edgeOfTheWorld = 100'000;  // metres; poses beyond it are refused
constexpr double deathLock = 1;            // seconds

bool IsInWorld(Vec3 v) {
    return std::abs(v.x) < edgeOfTheWorld && std::abs(v.y) < edgeOfTheWorld && std::abs(v.z) < edgeOfTheWorld;  // also false for NaN
}
}

bool VehicleController::IsPossible(Vec3 position, Quat rotation) {
    const float length = Dot(rotation, rotation);
    return IsInWorld(position) && length > 0.9f && length < 1.1f;
}

void VehicleController::WriteState(NetValue::Array& state) {
    state = {object.Position(), object.Rotation(), rb ? rb->Velocity() : Vec3{}, isAvailable};
    if (Turret()) state.push_back(Turret()->pose.rotation.EulerAngles().y);
}

void VehicleController::ReadState(const NetValue::Array& told, double sendTime) {
    if (IsMine()) return;
    State state;
    state.timestamp = sendTime;
    state.pos = told.at(0).As<Vec3>();
    state.rot = told.at(1).As<Quat>();
    state.vel = told.at(2).As<Vec3>();
    state.isAvailable = told.at(3).As<bool>();
    if (Turret()) state.tRot = told.at(4).As<float>();
    StoreState(state);
}

void VehicleController::StoreState(const State& state) {
    MarkActivity();
    if (!IsPossible(state.pos, state.rot) || !IsInWorld(state.vel) || !std::isfinite(state.tRot) || !std::isfinite(state.steering)) return;

    // States may arrive out of order.
    const auto older = std::ranges::find_if(states, [&](auto& one) { return one.timestamp <= state.timestamp; });
    if (older == states.begin()) shownDelay.Heard(state.timestamp);
    states.insert(older, state);
    if (states.size() > mostStates) states.pop_back();

    const State& newest = states.front();
    correctPosition = newest.pos;
    correctRotation = newest.rot;
    correctVelocity = newest.vel;
    correctTurretAngle = newest.tRot;
    Place::Follow(*this, newest.pos, newest.timestamp);
}

bool VehicleController::IsRespawned() const {
    return !states.empty() && states.front().isAvailable && !isAvailable;
}

void VehicleController::ForgetBufferedStates() {
    if (!states.empty()) states.resize(1);
}

// A vehicle that respawns appears at once. Nobody may see it on its way there from its wreck.
void VehicleController::MoveClone() {
    if (states.empty()) return;
    if (IsRespawned()) ForgetBufferedStates();
    if (!IsLockedAvailability()) IsAvailable(Lives::Follow(*this, states.front().isAvailable));
    ShowState(isExploded ? states.front() : StateToShow());  // a destroyed vehicle isn't interpolated
}

// Interpolates between the two states around the moment to show. If they are too far apart, the vehicle has respawned, but its death isn't
// known here yet. It then waits at the older state, so that nobody sees or touches it on its way to the spawn point.
VehicleController::State VehicleController::StateToShow() {
    const double moment = shownDelay.Moment(interpolationBackTime);
    size_t older = 0;
    while (older + 1 < states.size() && states[older].timestamp > moment) ++older;
    if (older == 0) return states.at(0);
    const State &from = states[older], &to = states[older - 1];
    const double span = to.timestamp - from.timestamp;
    const bool leapt = Distance(from.pos, to.pos) > FastestOf(*this) * static_cast<float>(span);
    const float share = span > 0.0001 && !leapt ? Clamp01(static_cast<float>((moment - from.timestamp) / span)) : 0;

    State between = from;
    between.pos = Lerp(from.pos, to.pos, share);
    between.rot = Slerp(from.rot, to.rot, share);
    between.vel = Lerp(from.vel, to.vel, share);
    between.tRot = LerpAngle(from.tRot, to.tRot, share);
    between.steering = Lerp(from.steering, to.steering, share);
    return between;
}

void VehicleController::ShowState(const State& state) {
    object.Position(state.pos);
    object.Rotation(state.rot);
    rb->Velocity(state.vel);
    if (Turret()) Turret()->pose.rotation = Quat::Euler(0, state.tRot, 0);
}

// States from before its death may still arrive, and mustn't bring it back.
void VehicleController::LockAvailability() {
    availabilityLockedUntil = std::max(availabilityLockedUntil, Now::realTime + deathLock);
}

bool VehicleController::IsLockedAvailability() const {
    return Now::realTime < availabilityLockedUntil;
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
