#pragma once

#include <map>
#include <vector>

#include "game/battle/course/BattleEvents.h"
#include "game/hud/markers/TankIndicator.h"

// Gives every vehicle except the player's own a nameplate, and keeps it up to date.
class TankIndicators : public Component {
public:
    static inline Ref<TankIndicators> instance;

    Ref<TankIndicator> tankIndicatorTemplate;

    // Replaces any nameplate that this player already has. Null if the scene shows no nameplates.
    static Ref<TankIndicator> AddIndicator(const Ref<VehicleController>& vehicle);
    static void RemoveIndicator(const Ref<VehicleController>& vehicle);
    static void RemoveIndicator(int playerId);
    static Ref<TankIndicator> GetIndicator(int playerId);  // null if the player has none

    // The award of the gold rush is shown for its leader.
    static void SetGoldRushAward(int award);
    static void SetGoldRushLeader(int playerId);

    void WhenWoken() override;
    void EachFrameLate() override;

    static constexpr int frameOrder = TankIndicator::frameOrder + 1;  // after all nameplates have been placed

private:
    Ref<TankIndicator> MakeIndicator();
    static Ref<TankIndicator> IndicatorOfPerson(int playerId);  // null for bots and destroyed vehicles
    static void OnGoldRushChanged();
    void ShowGoldRush();
    static void OnSideChanged(int playerId);
    void OnTankJoinedBattle(int playerId);
    void OnTankLeftTheGame(int playerId);
    void OnTankAvailabilityChanged(const AvailabilityChange& change);
    void OnTankDamageApplied(const AppliedDamage& hit);
    void OnTankHealthChanged(const HealthChange& health);
    void OnTankKilled(const Kill& kill);
    void OnBattleChatCommand(const ChatCall& call);
    void OnConsumableUsed(const PlayerAction& use);
    void MarkOffender(int playerId);

    std::map<int, Ref<TankIndicator>> indicators;  // by player id
    std::vector<Ref<TankIndicator>> preloadedIndicators;
    int goldRushAward = 0, goldLeaderId = 0;
    int lastOffenderForMainId = 0;  // whoever last destroyed the player's vehicle; 0: nobody, or the player has taken revenge
};
