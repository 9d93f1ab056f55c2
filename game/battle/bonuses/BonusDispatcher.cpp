#include "game/battle/bonuses/BonusDispatcher.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/hangar/armory/VehicleInfo.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BonusDispatcher, Component)

// There are no bonuses on the maps yet, so nobody should send one.
void BonusDispatcher::BonusSpawn(const std::string& templateName, Vec3, int networkId, bool, const BonusInfo&) {
    DT::LogWarning("The bonus {0} with the id {1} can't be shown yet", templateName, networkId);
}

// By the victim's armour, and by how far its group is above the attacker's.
int BonusDispatcher::ExperienceBonusAmount(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker, bool instant) {
    if (victim == attacker) return 0;
    const auto group = [](const Ref<VehicleController>& vehicle) {
        const auto info = vehicle->VehicleInfo();
        return info ? info->vehicleGroup : 0;
    };
    const float divider =
        GameData::BonusAmountsData.GetDividerValue(group(victim) - group(attacker), BonusType::Experience, victim->IsBot(), instant);
    constexpr int step = 5;
    const int amount =
        MiscTools::Round(static_cast<int>(std::nearbyint(static_cast<float>(victim->MaxArmor()) / std::max(divider, 1.f))), step);
    if (!instant || !VehicleController::AreClanmates(victim, attacker)) return amount;
    return static_cast<int>(GameData::ClanmateScoreBonusRatio * static_cast<float>(amount));
}
