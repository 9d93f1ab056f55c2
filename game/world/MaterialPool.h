#pragma once

#include "engine/objects/Component.h"

// Lets vehicles of the same model and camouflage share their materials, and announces each vehicle whose materials are
// final with BattleVehicleMaterialsPooled. One stands in every battle scene.
class MaterialPool : public Component {
public:
    void WhenWoken() override;
};
