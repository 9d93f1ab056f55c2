#pragma once

class VehicleController;
struct BotLayer;

// The physics layer that a vehicle is on, and those that concern it. They depend on whether it is a friend or an enemy of this device's
// player.
class VehicleLayers {
public:
    explicit VehicleLayers(VehicleController& vehicle) : vehicle(vehicle) {}

    int OwnLayer() const { return ownLayer; }
    unsigned HitMask() const { return hitMask; }                        // what its shots may hit, including a layer that it shares
    unsigned HitExceptSelfLayer() const { return hitExceptSelfLayer; }  // the same without its own layer, for rays from inside it
    unsigned OthersLayerMask() const { return othersLayerMask; }        // vehicles on all layers but its own

    bool SetMembership();            // chooses its own layer, as a friend or an enemy; false while that isn't known
    void ResetMasks();               // once all vehicles have their layers
    bool IsInParallelWorld() const;  // on the layer of destroyed vehicles
    void IsInParallelWorld(bool value);

    // Each bot has one of the layers "Bot1" to "Bot9" to itself.
    static int BotsCommonMask();
    static int GetNewBotLayer();  // 0, with an error, if all are taken

    // Spare: only game/spare and tools/survey ask for this mask of the vehicles that it fights.
    unsigned EnemyLayerMask() const { return enemyLayerMask; }
    void Subscribe();  // keeps it up to date

private:
    void SetLayerForObjectAndChildrens(int newLayer);

    VehicleController& vehicle;
    int ownLayer = 0;
    unsigned hitMask = 0, othersLayerMask = 0, hitExceptSelfLayer = 0;

    // Spare: for EnemyLayerMask.
    void ResetEnemyLayerMask();
    static int GetBotsLayerMaskForTeam(int teamId);
    void OnNewLayerInTeamMask(const BotLayer& bot);
    void OnOffLayerInTeamMask(const BotLayer& bot);
    unsigned enemyLayerMask = 0;
};
