#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/battle/bonuses/BonusInfo.h"

class BonusItem;
class VehicleController;
struct BonusRequest;
struct HelicopterKill;
struct Kill;
struct TakenItem;
namespace Http {
struct BonusDispatcher;
}

// Puts bonuses on the map, drops them where vehicles are destroyed, and decides who gets them. The master only announces a bonus. Every
// device builds its own from that event, which the room keeps for players who join later.
class BonusDispatcher : public Component {
public:
    using Vehicle = const Ref<VehicleController>&;
    static constexpr int MAX_BONUSES_IN_ROOM = 15;  // only those at the map's bonus points; MOST_BONUSES also counts what vehicles drop
    static constexpr int MIN_SILVER_AMOUNT = 50;
    static constexpr double MAP_BONUS_APPEARANCE_TIME = 10;  // seconds from the announcement of a map's bonus to its appearance
    static constexpr double MIN_BONUS_REFRESH_INTERVAL = 3;  // seconds between two refills of the map's points, whatever the options say

    static inline Ref<BonusDispatcher> Instance;

    // ---- The bonuses on this device
    static const std::vector<Ref<BonusItem>>& BonusItems();  // empty outside a battle
    static void RegisterBonusItem(const Ref<BonusItem>& item);
    static void UnRegisterBonusItem(const Ref<BonusItem>& item);
    // The cause of a bonus is the destroyed vehicle that left it. With `needsCause`, the bonus only appears once this device knows that
    // vehicle, or at one of the map's bonus points.
    // `isMapBonus` isn't used here: the bonus's own template decides that.
    void BonusSpawn(const std::string& templateName, Vec3 position, int networkId, bool isMapBonus, const BonusInfo& info,
                    bool needsCause = false);
    static bool IsAtItsPlace(const std::string& templateName, Vec3 position, const BonusInfo& info);
    static constexpr size_t MOST_BONUSES = 100;  // on this device, so that a master can't flood the map
    // The master says that a player got a bonus, the gift. Returns whether there is such a bonus that this player can have touched and that
    // nobody has got yet.
    static bool TakeGift(const TakenItem& gift);
    static bool IsPossibleAmount(int amount) { return amount >= 0 && amount <= 1'000'000; }  // for amounts sent by a master

    // ---- The master's work
    void GenerateMapBonuses(int count);
    static void GenerateKillBonus(Vehicle victim, Vehicle attacker, Vec3 position = {});  // without a position: at the victim
    static void RemoveForAll(const Ref<BonusItem>& item);

    // ---- What a destroyed vehicle is worth
    static int SilverBonusAmount(Vehicle victim, int tankGroupDelta);  // the delta says how many groups the victim is above the attacker
    static int ExperienceBonusAmount(Vehicle victim, Vehicle attacker, bool instant);  // `instant`: for the kill, not for its bonus
    static int MostExperience();                                                       // in the bonus of any destroyed vehicle
    static int MostExperience(int victimId);                                           // in the bonus of this vehicle
    static double MostExperienceAMinute();                                             // that any player can earn

    void WhenWoken() override;

private:
    static const Http::BonusDispatcher& Options();
    static void Announce(const std::string& templateName, Vec3 position, bool isMapBonus, const BonusInfo& info);
    Routine BonusSpawnRoutine(std::string templateName, Vec3 position, int networkId, BonusInfo info);

    // ---- Placing
    void OnImMaster(bool hasMadeRoom);
    void OnDisconnect();
    void CleanRoom();
    Routine CheckRoomBonuses(bool iAmCreator);
    static bool CheckPlayersAmount();
    static void CountMapBonuses(int change);
    void SetChances();

    // ---- Dropping
    static constexpr int silverStep = 20, experienceStep = 5;  // amounts are rounded to multiples of these
    void OnTankKilled(const Kill& kill);
    void OnHelicopterKilled(const HelicopterKill& kill);

    // ---- Taking
    void OnItemTakenTry(const BonusRequest& request);
    static void Grant(const Ref<BonusItem>& item);
    static void RecalcBonusValueForItem(const Ref<BonusItem>& item, int getterId);

    std::vector<Ref<BonusItem>> bonusItems;
    std::vector<int> mapBonusChances;
    std::vector<std::string> mapBonusNames;
    Routine placing;
};
