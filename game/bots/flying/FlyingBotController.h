#pragma once

#include "engine/physics/RigidBody.h"
#include "game/bots/brain/BotController.h"
#include "game/vehicles/flying/FlightController.h"

// The part of FlyingBotController that is the same for every kind of vehicle.
namespace FlyingBots {
void CopySettings(FlightController& to, const FlightController& from);
}

// The bot of any `Vehicle` that flies, with the player's flight but no warning at the map's edge: each kind turns back in its own way.
template <class Vehicle, class Brain, class DummyBrain>
class FlyingBotController : public BotController<Vehicle, Brain, DummyBrain> {
    using Base = BotController<Vehicle, Brain, DummyBrain>;

public:
    // A vehicle only stops turning by itself while the stick is at rest, and a brain's never is. Without this, the bot would swing around
    // its goal for ever.
    float spinDamping = 0;  // how fast its spin decays, per second

    void EachPhysicsStep() override {
        Base::EachPhysicsStep();
        if (this->botAI && this->IsMine() && this->IsAvailable()) this->rb->AccelerateSpin(this->rb->Spin() * -spinDamping);
    }

    void EachFrame() override {
        Base::EachFrame();
        if (this->botAI && this->IsAvailable()) UpdateSpeed();
    }

    // Spare: nothing calls it, because a bot's template is based on that of the player's vehicle. It copies what a bot needs from the
    // template of such a vehicle, `nativeController`.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override {
        const auto native = nativeController.As<Vehicle>();
        if (!native) return;
        FlyingBots::CopySettings(*this, *native);
        CopyKindSettings(*native);
    }

protected:
    virtual void UpdateSpeed() {}  // each frame while it is in play, on every device
    virtual void OnLeavingMap() {}

    // For UpdateBotTemplates: copies what only this kind of vehicle has, with Copy(native, &Kind::field, ...).
    virtual void CopyKindSettings(const Vehicle& native) = 0;
    void Copy(const Vehicle& native, auto... fields) { ((this->*fields = native.*fields), ...); }

    Brain& OwnBrain() { return static_cast<Brain&>(*this->botAI); }  // needs a brain, which may be the idle one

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

    // A bot that is on its way down has already been destroyed.
    void OnVehicleTakesDamage(const TakenHit& hit) override {
        Base::OnVehicleTakesDamage(hit);
        if (this->botAI && !this->IsCrashing()) this->botAI->OnBotTakesDamage(hit);
    }

private:
    Routine outOfMapWatch;
};
