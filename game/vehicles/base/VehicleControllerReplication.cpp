// What the owner sends ten times a second about the vehicle, and how the others show it. Values that change less often are in
// PublishedValues.

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/RigidBody.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/sound/AudioDispatcher.h"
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

void VehicleController::ReadState(const NetValue::Array& sent, double sendTime) {
    if (IsMine()) return;
    CloneStates::State state;
    state.timestamp = sendTime;
    state.pos = sent.at(0).As<Vec3>();
    state.rot = sent.at(1).As<Quat>();
    state.vel = sent.at(2).As<Vec3>();
    state.isAvailable = sent.at(3).As<bool>();
    if (Turret()) state.tRot = sent.at(4).As<float>();
    cloneStates->StoreState(state);
}

// A vehicle that respawns appears at its spawn point at once. Nobody may see it move there from its wreck. Its states can
// only bring it back into play; events such as TankKilled take it out.
void VehicleController::MoveClone() {
    const auto& states = cloneStates->All();
    if (states.empty()) return;
    if (cloneStates->IsRespawned()) cloneStates->ForgetBufferedStates();
    if (!cloneStates->IsLockedAvailability()) IsAvailable(Peers::Lives::Follow(*this, states.front().isAvailable));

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

// ---- Collisions

void VehicleController::Collide(Vec3 place) {
    constexpr double pause = 0.3;  // seconds, because two hulls touch at many points, and again when they bounce
    if (!IsMine() || Now::time < silentUntil) return;
    silentUntil = Now::time + pause;
    NetView->Call("Collide", {place});
}

void VehicleController::CollideCalled(Vec3 place, CallInfo call) {
    if (call.sender != NetView->Owner() || !IsPossible(place))
        return Refusals::Log(call.sender, "A collision was refused; player {0} told of it", call.sender);
    if (IsMine())
        AudioDispatcher::PlayClipAtPosition(CollisionSound(), place);
    else
        Run(HearCollision(place));
}

// If two players' vehicles collide, both owners may tell of it.
Routine VehicleController::HearCollision(Vec3 place) {
    co_await Seconds(CloneStates::interpolationBackTime);  // until it is seen here
    if (const auto sound = CollisionSound(); !AudioDispatcher::IsPlayingBeside(sound, place))
        AudioDispatcher::PlayClipAtPosition(sound, place);
}
