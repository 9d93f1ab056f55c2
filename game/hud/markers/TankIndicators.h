#pragma once

#include <map>

#include "game/foundation/events/EventInfo.h"
#include "game/hud/markers/TankIndicator.h"

// Gives every vehicle but the player's own a nameplate.
class TankIndicators : public Component {
public:
    static inline Ref<TankIndicators> instance;

    Ref<TankIndicator> tankIndicatorTemplate;

    static Ref<TankIndicator> AddIndicator(const Ref<VehicleController>& vehicle);  // none when the scene shows no nameplates
    static void RemoveIndicator(const Ref<VehicleController>& vehicle);
    static void RemoveIndicator(int playerId);
    static Ref<TankIndicator> GetIndicator(int playerId);  // none when he has none

    // The gold rush shows its award on its leader: still to come.
    static void SetGoldRushAward(int) {}
    static void SetGoldRushLeader(int) {}

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    void OnMainTankAppeared();
    void OnTankHealthChanged(EventId id, EventInfo* info);
    void OnTankKilled(EventId id, EventInfo* info);
    void MarkOffender(int playerId);

    static std::map<int, Ref<TankIndicator>> indicators;  // by player id
    int lastOffenderForMainId = 0;
};
