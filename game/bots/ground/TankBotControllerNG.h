#pragma once

#include "game/bots/ground/ProjectileTankBotController.h"
#include "game/bots/ground/TankBotAING.h"
#include "game/vehicles/tanks/TankControllerNG.h"

// The bot of the edition Nortage. It drives like the player's car, but is heavier and responds more slowly.
class TankBotControllerNG : public ProjectileTankBotController<TankControllerNG, TankBotAING> {
public:
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;
    float XAxisControl() override { return xAxisControl; }
    float YAxisControl() override { return yAxisControl; }

    // Spare: nothing calls these.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override;

protected:
    float BotsMassRatio() const override { return 2.5f; }  // its motor couldn't move more

private:
    void OwnershipChanged();

    float xAxisControl = 0, yAxisControl = 0;  // these gradually follow the brain's
    bool m_lastIsMine = false;
};
