#pragma once

#include "game/bots/ground/ProjectileTankBotController.h"
#include "game/bots/ground/TankBotAING.h"
#include "game/vehicles/tanks/TankControllerNG.h"

// The bot of the edition Nortage. It drives as the player's car does, but heavier, and with a slow hand.
class TankBotControllerNG : public ProjectileTankBotController<TankControllerNG, TankBotAING> {
public:
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;
    float XAxisControl() override { return xAxisControl; }
    float YAxisControl() override { return yAxisControl; }

    // Spare: nothing calls these.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override;

protected:
    void ReanimateBot() override;

private:
    void OwnershipChanged();

    float xAxisControl = 0, yAxisControl = 0;  // on their way to the brain's
    bool m_lastIsMine = false;
};
