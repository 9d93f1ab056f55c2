#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/battle/bonuses/BonusInfo.h"

class VehicleController;

// Puts bonuses on the map, and tells what a destroyed vehicle is worth.
class BonusDispatcher : public Component {
public:
    static inline Ref<BonusDispatcher> Instance;

    void BonusSpawn(const std::string& templateName, Vec3 position, int networkId, bool isMapBonus, const BonusInfo& info);
    static int ExperienceBonusAmount(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker, bool instant);

    void WhenWoken() override { Instance = this; }
};
