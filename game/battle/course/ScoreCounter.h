#pragma once

#include "engine/objects/Component.h"

class VehicleController;
struct PlayerStat;

// Publishes kills, deaths and scores, and adds up those of the teams. Only a vehicle's owner can publish; for the others
// these calls do nothing.
class ScoreCounter : public Component {
public:
    static inline int FriendTeamScore = 0, EnemyTeamScore = 0;  // of the current or last battle

    // Other players tell their own scores, kills and deaths. Within these bounds no sum of them overflows.
    static int Bounded(int figure);

    static void DeathInto(const Ref<VehicleController>& vehicle, int amount);
    static void KillInto(const Ref<VehicleController>& vehicle, int amount);
    static void ScoreInto(const Ref<VehicleController>& attacker, int amount);
    static void CountForTeam(const PlayerStat& row);  // what its team hasn't got of its score yet
    static void RecalcTeamScore(int teamId, int scoreDelta);

    void WhenWoken() override;

private:
    void OnMainTankAppeared();
};
