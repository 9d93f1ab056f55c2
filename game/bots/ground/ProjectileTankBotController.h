#pragma once

#include "game/bots/ground/TankBotControllerBase.h"
#include "game/vehicles/tanks/ProjectileTankController.h"

// The bot of a tank whose shells fly. Its brain hears of each hit on it.
template <class Tank, class Brain = TankBotAI>
class ProjectileTankBotController : public TankBotControllerBase<Tank, Brain> {
public:
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override {
        const auto native = nativeController.As<Tank>();
        if (!native) return;
        TankBotControllerBase<Tank, Brain>::UpdateBotTemplates(native);
        this->collisionSound = native->collisionSound;
        this->reloadingSound = native->reloadingSound;
    }

protected:
    void OnVehicleTakesDamage(EventId id, EventInfo* info) override {
        Tank::OnVehicleTakesDamage(id, info);
        if (this->botAI && !info->Cancelled()) this->botAI->OnBotTakesDamage(id, info);
    }

    Task<> DoPrimaryFireAsync() override { return this->DoFireAsync(this->primaryShellInfo.shellTemplateName); }
};
