#pragma once

#include "game/bots/brain/BotController.h"
#include "game/bots/ground/DummyTankBotAI.h"
#include "game/vehicles/tanks/TankController.h"

// The parts of TankBotControllerBase that are the same for every kind of tank.
namespace TankBots {
void TurnTurret(TankController& tank, BotAI& tankBotAI);
Vec3 ShotDirection(TankController& tank);
void TellCritHit(TankController& shooter, const Physics::Hit& hit);
void CopySettings(TankController& to, const TankController& from);
}

// The bot of any edition's `Tank`. Its turret follows the brain's target, and the player's zoom doesn't affect it. On devices that don't
// run the bot, DummyTankBotAI is its brain.
template <class Tank, class Brain = TankBotAI>
class TankBotControllerBase : public BotController<Tank, Brain, DummyTankBotAI> {
public:
    float TurretRotationSpeedQualifier() override { return this->turretRotationSpeedQualifier; }
    float ZoomRotationSpeed() override { return this->RotationSpeed(); }
    void TurretRotation() override { TankBots::TurnTurret(*this, *this->BotAI()); }

    // Spare: nothing calls it.
    void UpdateBotTemplates(const Ref<VehicleController>& templateForPlayers) override {
        if (const auto from = templateForPlayers.As<Tank>()) TankBots::CopySettings(*this, *from);
    }

protected:
    // A bot hits whatever is in the way, not what its sight has found.
    void SendShot() override {
        const Vec3 direction = TankBots::ShotDirection(*this);
        const Physics::Hit hit = this->ShotAlong(direction);
        TankBots::TellCritHit(*this, hit);
        this->SendHit(hit, direction);
    }
};
