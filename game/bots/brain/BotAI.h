#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/BotBehaviours.h"
#include "game/bots/brain/BotBehaviour.h"
#include "game/bots/brain/BotState.h"
#include "game/vehicles/base/VehicleController.h"

class BonusItem;

// The brain of one bot. It chooses targets, destinations and bonuses, and sets the controls that its vehicle reads instead of a player's.
// Nine routines sense and decide side by side. The state pauses some of them and adds one that drives, and the behaviour gives the bot its
// character. How a vehicle gets anywhere is up to the subclasses, such as TankBotAI.
// Only the master starts a brain. On all other devices, a bot has an idle one.
class BotAI : public Tracked {
public:
    explicit BotAI(Ref<VehicleController> vehicle);
    ~BotAI() override;
    static Ref<BotAI> Of(const Ref<VehicleController>& vehicle);  // null if a player drives it, or while it is being set up

    // ---- Life cycle
    const Ref<VehicleController> ThisVehicle;
    double madeAt = Now::time;  // when this device created the vehicle
    virtual void Init(BotBehaviours behaviour);
    void Start();                // once this device runs the bot
    Routine DelayAndStartBot();  // lets it drive shortly after it was created
    void StartBotAIRoutines();   // the nine routines
    void BeginAnew();            // after a respawn
    virtual void MyBotUpdate();  // each frame on the master
    void OthersBotUpdate();      // each frame elsewhere
    void OnBotDestroy();         // unsubscribes it from the battle's events

    // ---- The controls, -1 to 1. X turns, Y drives or lowers a plane's nose, YAlt makes a helicopter climb; the other axes are unused
    float XAxisControl() const { return botXAxisControl; }
    float YAxisControl() const { return botYAxisControl; }
    float XAxisAltControl() const { return botXAxisAltControl; }
    float YAxisAltControl() const { return botYAxisAltControl; }
    bool FireButtonPressed() const { return botFireButtonPressed; }
    float TurretAxisControl() const { return botTurretAxisControl; }
    void TurretAxisControl(float value) { botTurretAxisControl = value; }
    void SetSpeed(float speed) { botYAxisControl = speed; }
    void SetRotation(float rotation) { botXAxisControl = rotation; }

    // ---- Its vehicle
    const Shared<TankData>& VehicleData() const;
    float WeaponReloadingProgress() const;

    // ---- Its target
    Event<Ref<VehicleController>> TargetChanged;
    const Ref<VehicleController>& Target() const { return target; }
    void Target(Ref<VehicleController> vehicle);
    bool BotTargetAimed() const;  // it has a target, and an enemy in its sight, though perhaps not the same
    // Returns the nearest of the enemies that the fewest other bots are after, and stores it in ClosestEnemyVehicle. If it is near enough,
    // it also becomes the target, unless a fighter already has one.
    Ref<VehicleController> GetClosestEnemyVehicle();
    Ref<VehicleController> ClosestEnemyVehicle;
    float StopSqrDistanceToOtherVehicles = 0;  // squared metres; what is near enough to become the target
    Ref<VehicleController> FindWeakestEnemyVehicle() const;
    bool CheckIfHumanTargetPreference(const Ref<VehicleController>& vehicle) const;  // true for a bot while `this` hunts only people
    virtual Routine Fire() = 0;                                                      // one press of the button

    // ---- Its destination
    Vec3 PositionToMove;
    int CurrentWaypoint = 0;  // the number of the path's corner that it is going to
    Vec3 CurrentWaypointPos;
    Ref<BonusItem> ClosestBonus;
    std::vector<Ref<BonusItem>> inaccessibleBonuses;  // no path leads there
    void GetDirectionsToTarget();                     // chooses a place near its target and looks for the way there
    bool IsLearnersOpponent() const { return CurrentBehaviour == TutorialBehaviour.get(); }
    void FindPlaceInFrontOfLearner();  // the learner, who plays the battle tutorial, sees it there and can hit it

    // ---- Its character
    std::unique_ptr<BotBehaviour> TargetBehaviour, FighterBehaviour, AgressorBehaviour, TutorialBehaviour;
    BotBehaviour* CurrentBehaviour = nullptr;  // one of these four, once Init has run
    void SetBotBehaviour(BotBehaviour* behaviour) { CurrentBehaviour = behaviour; }

    // ---- Its routines, and the states that pause them
    Routine PathUpdatingController, CheckingIfStuckController, AimingController, GettingClosestVehicleController,
        GettingClosestBonusController, FindingOneShotEnemyController, FindTargetController, ShootingController, FindingPositionController;
    std::array<const Routine*, 9> Routines() const;

    // StopState: a fighter has its target in the sight. OneShotKillState: it has found an enemy that one shot would destroy.
    BotState NormalState, StuckState, StopState, RevengeState, OneShotKillState;
    ::TakingBonusState TakingBonusState;
    BotState* CurrentState = &NormalState;
    bool IsIn(const BotState& state) const { return CurrentState == &state; }
    // With `save`, the current state is kept for later. Without, the last state kept resumes; `state` only starts if there is none.
    void SetState(BotState* state, bool save);
    void InterruptWith(BotState& state) { SetState(&state, /*save=*/true); }
    void ResumeInterruptedOr(BotState& state) { SetState(&state, /*save=*/false); }
    void ResetUpdatingRoutine(Routine routine);  // the one that drives in the current state
    virtual void OnStateChange() = 0;            // each time that a state begins

    // ---- Events, only on the master. The behaviour responds
    void OnBotBehaviourTakesDamage(const TakenHit& hit) { CurrentBehaviour->OnBotTakesDamage(hit); }
    void OnBotBehaviourVehicleKilled(const Kill& kill) { CurrentBehaviour->OnVehicleKilled(kill); }
    void OnBotBehaviourVehicleLeft(int playerId) { CurrentBehaviour->OnVehicleLeftTheGame(playerId); }
    void OnBotBehaviourBonusDestroyed(const DestroyedBonus& destroyed) { CurrentBehaviour->OnBonusDestroyed(destroyed); }
    // For vehicles that fly, and for tanks whose shells take time to fly: their controllers leave the bot's death to its brain.
    void OnBotTakesDamage(const TakenHit& hit);

    // Spare: nothing calls these.
    VehicleController::AimPointInfo AimPoint() const;
    void TakeBonus(BonusType bonusType, int amount) { ThisVehicle->TakeBonus(bonusType, amount); }

protected:
    float SecondsUntil(float age) const;  // until the vehicle is `age` seconds old; 0 if it is older

    // What each kind of vehicle does in its own way.
    virtual Routine CheckingIfStuck() = 0;
    virtual Routine PathUpdating() = 0;
    virtual Routine StopStateUpdating() = 0;
    virtual Routine StuckStateUpdating() = 0;
    virtual void FindPositionToMove() = 0;
    virtual Vec3 FindRandomPointNearPosition(Vec3 position, int radius) = 0;
    virtual bool FindPath() = 0;  // to PositionToMove; true if it leads all the way
    virtual void Move(bool forwards) = 0;
    virtual void Move(float speed, float rotSpeed) = 0;
    virtual bool RotateToWaypoint() = 0;  // true once it faces the waypoint

    // What some kinds do differently.
    virtual Routine FindingPosition();
    virtual Routine NormalStateUpdating();
    virtual Routine OneShotStateUpdating() { return NormalStateUpdating(); }
    virtual Routine TakingBonusStateUpdating() { return NormalStateUpdating(); }
    virtual Routine RevengeStateUpdating();
    virtual void Travel() { Move(/*forwards=*/true); }  // one frame of driving, in the states above
    virtual Routine Shooting();
    Routine LookingAbout();
    virtual void CheckIfFireNeed();
    virtual Ref<BonusItem> GetClosestBonus();
    virtual void OnTargetChanged(Ref<VehicleController> newTarget) {}

    void ReloadWeapons();
    bool CheckBotLifetime();  // removes it from the battle when its time is over, and then returns false
    Vec3 Position() const;
    Vec3 OpponentsEpicenter() const;  // in a team battle

    float botXAxisControl = 0, botYAxisControl = 0, botXAxisAltControl = 0, botYAxisAltControl = 0, botTurretAxisControl = 0;
    bool botFireButtonPressed = false;
    float stuckTime = 0;  // seconds between two checks whether it is stuck

private:
    void InitBotBehaviours(BotBehaviours behaviour);

    Routine Aiming();
    Routine GettingClosestVehicle();
    Routine GettingClosestBonus();
    Routine FindingOneShotEnemyVehicle();
    Routine FindingTarget();
    bool IsEnemy(const Ref<VehicleController>& vehicle) const;  // it would fight this vehicle now
    Ref<VehicleController> FindOneShotEnemyVehicle() const;

    Ref<VehicleController> target;
    std::vector<BotState*> botStateStack;  // the newest last
    Routine updatingRoutine;
};
