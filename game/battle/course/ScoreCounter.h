#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "engine/objects/Component.h"

class VehicleController;
struct PlayerStat;

// Publishes kills, deaths and scores, and adds up the scores of the teams. Players publish their own scores, which count here only as far
// as this game has seen what earned them.
// A player can fight several battles in one room, by leaving and joining again. Each begins with a new row and 0 points, but the team keeps
// the points of the earlier ones, until nobody is left who fought then.
class ScoreCounter : public Component {
public:
    using Teams = std::array<int, 2>;
    static inline int FriendTeamScore = 0, EnemyTeamScore = 0;  // of the current or last battle

    // ---- Publishing. Only a vehicle's owner can; on other devices these calls do nothing
    static void DeathInto(const Ref<VehicleController>& vehicle, int amount);
    static void KillInto(const Ref<VehicleController>& vehicle, int amount);
    static void ScoreInto(const Ref<VehicleController>& attacker, int amount);

    // ---- What a vehicle's owner publishes
    static int Bounded(int64_t figure);  // clamps it, so that no sum of such figures overflows
    static void TakeScore(const Ref<VehicleController>& vehicle, int published);
    static void TakeKills(const Ref<VehicleController>& vehicle, int published);

    // ---- What all devices see
    static void Witness(const Ref<VehicleController>& vehicle, int amount);  // it was seen to earn this much
    static void WitnessKill(const Ref<VehicleController>& vehicle, int amount);
    static void BotWasThere(int profile);  // before this player joined, so it may already have points
    static bool HasJustCome();             // the local player has just joined or rejoined: news of earlier events may arrive

    static void RecalcTeamScore(int teamId, int scoreDelta);  // adds the delta; does nothing in a deathmatch

    void WhenWoken() override;

private:
    void OnMainTankAppeared();
    void OnJoined();
    void OnDropped();
    void Recount();

    static void Count(PlayerStat& row);
    static void ShowInTable(PlayerStat& row);
    static void CountForTeam(const PlayerStat& row);

    static void AgreeOnPointsOfGone();
    static void PublishPointsOfGone(const std::optional<Teams>& published, const Teams& mine);
    static Teams ForgetLastBattle(const Teams& gone);
    static int PointsOfGone(int team);
    static void TakeFromMaster(int team, int more);
};
