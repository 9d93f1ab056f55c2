#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "game/hangar/armory/VehicleInfo.h"

class DeltaProgressBar;
class ShopPage;

// The vehicle's parameters on the shops' pages: what the player has, against what the selected entry would make of it.
class DeltaBarsModule : public Component {
public:
    static inline Ref<DeltaBarsModule> Instance;

    // An edition has only those that its vehicles need.
    Ref<DeltaProgressBar> armorBar, attackBar, rocketAttackBar, speedBar, rofBar, ircmRofBar;

    void UpdateBars();
    // Primary is what the player has, secondary what he would get; a maximum is the best that can be had in a vehicle's group.
    static void FillParameterDelta(const Ref<DeltaProgressBar>& bar, float primaryMax, float secondaryMax, float primary, float secondary);

    void WhenWoken() override;
    void WhenEnabled() override { UpdateBars(); }

private:
    using Parameters = VehicleInfo::Parameters;

    void RecalcMaxStats(const Parameters& bestBodykitGains);
    void Compare(Parameters primary, int primaryGroup, Parameters secondary, int secondaryGroup);

    std::map<VehicleInfo::VehicleParameter, Ref<DeltaProgressBar>> bars;
    std::map<int, Parameters> maxParams;  // by vehicle group: the best that can be had, a full bar
};
