#pragma once

#include <map>
#include <set>

#include "engine/objects/Coroutine.h"

class BotAI;
class VehicleController;
struct DestroyedBonus;
struct Kill;
struct TakenHit;

// A bot's character: which target it picks, how often it changes its mind, how fast it fires, and how it responds to a hit. In a deathmatch
// it also has preferences: at times it hunts only people, and it spares its countrymen until they attack it.
class BotBehaviour {
public:
    explicit BotBehaviour(::BotAI& botAI);
    BotBehaviour(const BotBehaviour&) = delete;
    virtual ~BotBehaviour();

    ::BotAI& BotAI;
    const float MainWeaponReloadTime;  // seconds, when the bot joined the battle

    // Seconds between two choices of a target, between two choices of a destination, and before it fires. Random each time.
    virtual float FindingTargetDelay() const = 0;
    virtual float FindingPosDelay() const = 0;
    virtual float FireDelay() const = 0;

    virtual void FindTarget() = 0;
    virtual Routine Shoot();

    bool HumanTargetPreference() const { return humanTargetPreference; }
    std::set<int> BroAttackers;                                    // countrymen that it hasn't forgiven yet
    bool CheckIfBro(const Ref<VehicleController>& vehicle) const;  // a countryman that it spares

    void OnCritHit(const Ref<VehicleController>& attacker);  // a vehicle that the master runs has hit the bot's weak spot
    void OnBotTakesDamage(const TakenHit& hit);
    virtual void OnVehicleKilled(const Kill& kill);
    virtual void OnVehicleLeftTheGame(int playerId);
    void OnBonusDestroyed(const DestroyedBonus& destroyed);

protected:
    virtual void OnDamage(int attackerId) { CheckAttacker(attackerId); }
    void TakeRevenge(const Ref<VehicleController>& attacker);
    static float ReactionTime(int fewestMilliseconds);  // seconds, below a tenth

    const Ref<VehicleController> myVehicle;  // the local player's

private:
    Routine SettingTargetPreference();
    void CheckAttacker(int attackerId);
    Routine ForgiveBro(int attackerId);
    void EndChaseOf(int playerId);

    bool humanTargetPreference = false;
    Routine settingTargetPreference;
    std::map<int, Routine> BroForgivenessRoutines;  // by attacker
};
