#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "game/link/catalogue/VehicleInfo.h"

class DeltaProgressBar;
class ShopPage;

// Shows the vehicle's parameters on the shops' pages: what the player has, compared with what the selected item would give.
class DeltaBarsModule : public Component {
public:
    static inline Ref<DeltaBarsModule> Instance;

    // An edition has only the bars that its vehicles need.
    Ref<DeltaProgressBar> armorBar, attackBar, rocketAttackBar, speedBar, rofBar, ircmRofBar;

    void UpdateBars();
    // Primary is what the player has, secondary what they would get. A maximum is the best value available in a vehicle's group.
    static void FillParameterDelta(const Ref<DeltaProgressBar>& bar, float primaryMax, float secondaryMax, float primary, float secondary);

    void WhenWoken() override;
    void WhenEnabled() override { UpdateBars(); }

private:
    using Parameters = VehicleInfo::Parameters;

    void RecalcMaxStats(const Parameters& bestBodykitGains);
    void Compare(Parameters primary, int primaryGroup, Parameters secondary, int secondaryGroup);

    std::map<VehicleInfo::VehicleParameter, Ref<DeltaProgressBar>> bars;
    std::map<int, Parameters> maxParams;  // by vehicle group: the best available values, which mean a full bar
};
