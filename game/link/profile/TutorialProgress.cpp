/*
 * Decides whether the tutor speaks by comparing the index of the tutorial that is due with the two
 * that depend on the player's state: waiting for a module and being able to pay for a camouflage.
 */
#include "game/link/profile/TutorialProgress.h"

#include <algorithm>

#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

namespace ProfileInfo {
bool IsTutorTeaching() {
    const int tutorial = TutorialIndex();
    // While a module is being delivered, the tutor is silent.
    if (tutorial == int(Tutorials::vehicleUpgrade)) return !IsModuleOnItsWay();
    if (tutorial == int(Tutorials::buyCamouflage)) return bool(AffordableCamouflage());
    return tutorial < int(Tutorials::vehicleUpgrade);  // always in the tutorials before these, never in the last one
}

bool IsModuleOnItsWay() {
    return std::ranges::any_of(vehicleUpgrades, [](const auto& one) { return one.second->IsWaitingForAnyModule(); });
}

// Silver comes first.
Shared<PatternData> AffordableCamouflage() {
    for (const auto currency : {PriceCurrency::Silver, PriceCurrency::Gold}) {
        Shared<PatternData> cheapest;
        for (const auto& pattern : GameData::patternsSortedByPosition) {
            const auto price = pattern->Price();
            if (!price || price->currency != currency || pattern->IsForVip()) continue;
            // The strict comparison keeps the earlier pattern by position when two cost the same.
            if (!cheapest || price->value < cheapest->Price()->value) cheapest = pattern;
        }
        // Testing the cheapest is enough: if the player can't pay for it, no other in this
        // currency is affordable.
        if (cheapest && cheapest->Price()->PlayerHasThisMoney()) return cheapest;
    }
    return {};
}
}
