#pragma once

#include <map>
#include <vector>

#include "game/battle/course/BattleEvents.h"
#include "game/hud/markers/TankIndicator.h"

// Gives every vehicle but the player's own a nameplate, and tells it what happens to its vehicle.
class TankIndicators : public Component {
public:
    static inline Ref<TankIndicators> instance;

    Ref<TankIndicator> tankIndicatorTemplate;

    // In place of one that this player has; none when the scene shows no nameplates.
    static Ref<TankIndicator> AddIndicator(const Ref<VehicleController>& vehicle);
    static void RemoveIndicator(const Ref<VehicleController>& vehicle);
    static void RemoveIndicator(int playerId);
    static Ref<TankIndicator> GetIndicator(int playerId);  // none when he has none

    // The gold rush shows its award on its leader.
    static void SetGoldRushAward(int award);
    static void SetGoldRushLeader(int playerId);

    void WhenWoken() override;
    void EachFrameLate() override;

    static constexpr int frameOrder = TankIndicator::frameOrder + 1;  // when all are in their places

private:
    Ref<TankIndicator> MakeIndicator();
    static Ref<TankIndicator> IndicatorOfPerson(int playerId);  // none of bots and of the dead
    void ShowGoldRush();
    void OnTankDamageApplied(const AppliedDamage& hit);
    void OnTankHealthChanged(const HealthChange& health);
    void OnTankKilled(const Kill& kill);
    void OnBattleChatCommand(const ChatCall& call);
    void OnConsumableUsed(const PlayerAction& use);
    void MarkOffender(int playerId);

    std::map<int, Ref<TankIndicator>> indicators;  // by player id
    std::vector<Ref<TankIndicator>> preloadedIndicators;
    int goldRushAward = 0, goldLeaderId = 0;
    int lastOffenderForMainId = 0;
};
