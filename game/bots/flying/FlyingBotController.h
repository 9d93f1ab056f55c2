#pragma once

#include "engine/physics/RigidBody.h"
#include "game/bots/brain/BotController.h"
#include "game/vehicles/flying/FlightController.h"

// What FlyingBotController does alike for every kind of vehicle.
namespace FlyingBots {
void CopySettings(FlightController& to, const FlightController& from);
}

// The bot of any `Vehicle` that flies, with the player's flight. Nobody warns it of the map's edge; each kind comes back in its own way.
template <class Vehicle, class Brain, class DummyBrain>
class FlyingBotController : public BotController<Vehicle, Brain, DummyBrain> {
    using Base = BotController<Vehicle, Brain, DummyBrain>;

public:
    // A turn dies down only while the stick is at rest, which a brain's never is. Without this it would swing about its goal for ever.
    float spinDamping = 0;  // its spin is braked by so many times itself a second

    void EachPhysicsStep() override {
        Base::EachPhysicsStep();
        if (this->botAI && this->IsMine() && this->IsAvailable()) this->rb->AccelerateSpin(this->rb->Spin() * -spinDamping);
    }

    void EachFrame() override {
        Base::EachFrame();
        if (this->botAI && this->IsAvailable()) UpdateSpeed();
    }

    // Spare: nothing calls it, since a bot's template is built upon that of the player's vehicle. It copies from such a vehicle, the native
    // one, what its template has set and a bot uses.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override {
        const auto native = nativeController.As<Vehicle>();
        if (!native) return;
        FlyingBots::CopySettings(*this, *native);
        CopyKindSettings(*native);
    }

protected:
    virtual void UpdateSpeed() {}  // each frame while it is in play, on every device
    virtual void OnLeavingMap() {}

    // For UpdateBotTemplates: what only this kind of vehicle has, by Copy(native, &Kind::field, ...).
    virtual void CopyKindSettings(const Vehicle& native) = 0;
    void Copy(const Vehicle& native, auto... fields) { ((this->*fields = native.*fields), ...); }

    Brain& OwnBrain() { return static_cast<Brain&>(*this->botAI); }  // once it has one; the idle brain is of its kind too

    void ReanimateBot() override {
        Base::ReanimateBot();
        outOfMapWatch.Stop();
        outOfMapWatch = this->Run(CheckOutOfMap());
    }

    Routine CheckOutOfMap() override {
        for (;;) {
            co_await Seconds(this->checkOutOfMapDelay);
            if (this->IsMine() && this->IsLeavingMap()) OnLeavingMap();
        }
    }

    // One that is on its way down has met its end already.
    void OnVehicleTakesDamage(EventId id, EventInfo* info) override {
        if (!this->IsWellFormedHit(info)) return;
        Base::OnVehicleTakesDamage(id, info);
        if (this->botAI && !this->IsCrashing()) this->botAI->OnBotTakesDamage(*TakenHit::Of(info));
    }

private:
    Routine outOfMapWatch;
};
