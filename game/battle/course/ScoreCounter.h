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
    static int Bounded(int64_t figure);

    static void DeathInto(const Ref<VehicleController>& vehicle, int amount);
    static void KillInto(const Ref<VehicleController>& vehicle, int amount);
    static void ScoreInto(const Ref<VehicleController>& attacker, int amount);

    // A vehicle has the points that its owner tells, as far as this game knows what they are for.
    static void TakeScore(const Ref<VehicleController>& vehicle, int told);
    static void TakeKills(const Ref<VehicleController>& vehicle, int told);  // none without any points: they decide between equals
    static void Witness(const Ref<VehicleController>& vehicle, int amount);  // it has earned so much before everybody's eyes
    static void WitnessKill(const Ref<VehicleController>& vehicle, int amount);

    static void BotWasThere(int profile);  // before this player came, so it may have points already

    static void RecalcTeamScore(int teamId, int scoreDelta);

    void WhenWoken() override;

private:
    void OnMainTankAppeared();
    void OnJoined();
    void OnDropped();
    void Recount();
    void AgreeOnThoseWhoLeft();
};
