#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/PlayerStat.h"
#include "game/link/profile/BattleCounters.h"
#include "game/vehicles/weapons/GunShellInfo.h"
#include "rules/BattleReport.h"

struct AboutWeapon;
struct TakenHit;
struct TakenItem;

// Counts what the local player does, in this battle and in all battles.
class BattleStatisticsManager : public Component, public BattleCounters {
public:
    static inline Ref<BattleStatisticsManager> Instance;

    static inline bool isRoomFull = false;  // it has been full at some time in this battle, as the achievement Survivor requires

    std::vector<Shared<PlayerStat>> AllVehiclesStatsSorted;  // the final ranking, once the battle is accomplished
    std::map<int, Shared<PlayerStat>> OutOfTimeVehicles;     // players whose time ended before the local player's

    // The weapon whose counters count this kind of projectile; none for kinds that aren't counted, and for flares.
    static std::optional<CountedWeapon> WeaponOf(GunShellInfo::ShellType shellType);

    static void SetOtherBattleStats();  // mileage, accuracy and the player's number, at the battle's end
    static void WriteMileage();
    bool SetAccomplishedBattleStats();  // ranks the players; false if the local player didn't stay until the end

    static void CountKill();  // when it is reported to the game server
    static void EndKillsInARow() { killsInARow = 0; }
    static int KillsInARow() { return killsInARow; }  // since the player's last death

    void WhenWoken() override;

private:
    void OnMyTankShots(const AboutWeapon& shot);
    void OnTankTakesDamage(const TakenHit& hit);
    void OnTankOutOfTime(int playerId);
    void OnJoinedRoom();
    void OnMainTankAppeared();
    void OnLeftRoom();
    void OnTankJoinedBattle();
    void OnRevengeDone() { isRevengeDone = true; }
    void OnItemTaken(const TakenItem& taken);
    void OnGoldAcquired(int gold);
    void OnSilverAcquired(int silver);
    void OnTroubleDisconnect();
    void OnPlayerFled();
    static void CalcAccuracy();

    static inline int killsInARow = 0;  // in this battle
};
