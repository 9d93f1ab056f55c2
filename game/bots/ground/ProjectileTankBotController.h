#pragma once

#include "game/bots/ground/TankBotControllerBase.h"
#include "game/vehicles/tanks/ProjectileTankController.h"

// The bot of a tank whose shells fly. Its brain handles each hit on it.
template <class Tank, class Brain = TankBotAI>
class ProjectileTankBotController : public TankBotControllerBase<Tank, Brain> {
public:
    // Spare: nothing calls it, because a bot's template is based on that of the player's vehicle. The base class copies what all tanks
    // have, and this copies the two sounds that only these tanks have.
    void UpdateBotTemplates(const Ref<VehicleController>& templateForPlayers) override {
        const auto from = templateForPlayers.As<Tank>();
        if (!from) return;
        TankBotControllerBase<Tank, Brain>::UpdateBotTemplates(from);
        this->collisionSound = from->collisionSound;
        this->reloadingSound = from->reloadingSound;
    }

protected:
    void OnVehicleTakesDamage(const TakenHit& hit) override {
        if (this->botAI) this->botAI->OnBotTakesDamage(hit);
    }

    // Bots always fire the gun's usual shell. Players' tanks in Nortage fire the one that their field `shellTemplateName` names.
    Task<> DoPrimaryFireAsync() override { return this->DoFireAsync(this->primaryShellInfo.shellTemplateName); }
};
