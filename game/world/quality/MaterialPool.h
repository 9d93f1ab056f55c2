#pragma once

#include "engine/objects/Component.h"
#include "game/foundation/events/EventId.h"

struct EventInfo;

// Announces each vehicle whose materials are final, with BattleVehicleMaterialsPooled. One stands in every battle scene.
class MaterialPool : public Component {
public:
    void WhenWoken() override;

private:
    void OnBattleVehicleMaterialsChanged(EventId id, EventInfo* info);
    void OnBattleCamouflageDrawn(EventId id, EventInfo* info);
};
