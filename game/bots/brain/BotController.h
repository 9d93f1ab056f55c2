#pragma once

#include <utility>

#include "engine/net/RealtimeClient.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/course/InstantiationData.h"
#include "game/bots/brain/Bot.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/VehicleController.h"

namespace Bots {
// Called when another device takes over the bot: starts checking what that device sends about it.
void BeginRecord(VehicleController& bot);
}

// Makes a bot of any kind of vehicle. It keeps the physics, damage and replication of `Vehicle`, and takes its controls from a `Brain` on
// the master and from a `DummyBrain` elsewhere. The templates that VehicleInfo::TemplateNameBot names contain this component.
template <class Vehicle, class Brain, class DummyBrain>
class BotController : public Vehicle, public Bot, public RealtimeListener {
public:
    float XAxisControl() override { return botAI ? botAI->XAxisControl() : 0; }
    float YAxisControl() override { return botAI ? botAI->YAxisControl() : 0; }
    float XAxisAltControl() override { return botAI ? botAI->XAxisAltControl() : 0; }
    float YAxisAltControl() override { return botAI ? botAI->YAxisAltControl() : 0; }
    float TurretAxisControl() override { return botAI ? botAI->TurretAxisControl() : 0; }
    bool FireButtonPressed() const override { return botAI && botAI->FireButtonPressed(); }

    Task<> OnNetInstantiate(Ref<NetworkView> view) override {
        co_await Vehicle::OnNetInstantiate(view);
        if (this->Alive() && !botAI) TakeBrain<DummyBrain>();
    }

    // Replaces everything that a player's vehicle does in a frame.
    void EachFrame() override {
        if (!botAI) return;
        if (!this->IsMine()) return botAI->OthersBotUpdate();
        botAI->MyBotUpdate();
        this->UpdateEffects();
    }

    // The bot stays where it is until the new master sends its state.
    void MasterChanged(const RoomPlayer& master) override {
        if (master.isLocal || !std::exchange(isRunHere, false)) return;
        botAI->OnBotDestroy();
        TakeBrain<DummyBrain>();
        Bots::BeginRecord(*this);
        this->cloneStates->ForgetAll();
        this->ApplyAvailability();  // physics no longer moves it here
    }

    void OnCritHit(const Ref<VehicleController>& attacker) override {
        if (botAI) botAI->CurrentBehaviour->OnCritHit(attacker);
    }

    void WhenDestroyed() override {
        if (botAI) botAI->OnBotDestroy();
        Vehicle::WhenDestroyed();
    }

protected:
    // This device has created the bot, or has become the master.
    void ReanimateBot() override {
        TakeBrain<Brain>();
        Vehicle::ReanimateBot();
        botAI->Start();
        isRunHere = true;
    }

private:
    const double madeAt = Now::time;
    bool isRunHere = false;

    template <class Kind>
    void TakeBrain() {
        botAI = std::make_unique<Kind>(this);
        botAI->madeAt = madeAt;
        botAI->Init(this->instantiationData->AsBot().BotBehaviour);
    }
};
