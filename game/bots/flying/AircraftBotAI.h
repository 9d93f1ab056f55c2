#pragma once

#include "game/bots/brain/BotAI.h"

class AircraftController;
class Collider;

// The brain of a warplane. It needs no paths: it flies straight to a goal inside the map's inner bounds, and turns away from whatever is in
// the way. While it has a target, its goal alternates between the target and a place beside it.
class AircraftBotAI : public BotAI {
public:
    static constexpr float TARGET_POSITION_OFFSET_MAX = 300;  // metres

    explicit AircraftBotAI(Ref<VehicleController> vehicle);
    void Init(BotBehaviours behaviour) override;

    float ThrottleLevelInputLevelInputAxis() const { return botThrottleLevelInputAxis; }  // 0 to 1
    bool TargetIsInFront() const;
    virtual Vec3 TargetPosition() const;  // its place beside the target; in an attack the target's own

    // What only ground vehicles need.
    void OnStateChange() override {}
    Routine Fire() override { co_return; }

protected:
    // Choosing a destination.
    Routine PathUpdating() override { return FindingPosition(); }
    void FindPositionToMove() override;
    Vec3 FindRandomPointNearPosition(Vec3 position, int radius) override;
    static Vec3 FindRandomPointInsideCollider(const Collider& collider, float accuracy);  // `accuracy`: within this share of its size
    void OnTargetChanged(Ref<VehicleController> newTarget) override;

    // Flying there.
    void Move(bool forwards) override;

    // The weapons.
    Routine Shooting() override;
    void CheckIfFireNeed() override;

    // It has no paths, never gets stuck and can't stop.
    bool FindPath() override { return true; }
    bool RotateToWaypoint() override { return false; }
    void Move(float, float) override {}
    Routine CheckingIfStuck() override { co_return; }
    Routine StuckStateUpdating() override { co_return; }
    Routine StopStateUpdating() override { co_return; }

    Vec3 dirToTargetNormalized;  // to TargetPosition

private:
    enum class Tactic { Withdraw, Attack, BreakAway };  // a spaceship only uses the first

    bool GivesUpBonus();
    void ChooseTactic();
    Vec3 AvoidScenery(Vec3 direction);
    bool HasTargetInReach() const;

    const Ref<AircraftController> thisAircraft;  // null in a spaceship, whose brain overrides Shooting
    float botThrottleLevelInputAxis = 0;
    Vec3 targetPositionOffset;  // in world space; random for each target
    Tactic tactic = Tactic::Withdraw;
    double tacticEndsAt = 0;
    float firedFor = 0;  // seconds of firing in this attack
    Ref<BonusItem> soughtBonus;
    double seeksBonusUntil = 0;
    Vec3 escape;              // the way out of what lay ahead,
    double escapesUntil = 0;  // until then it keeps to `escape`
};

// The brain of a warplane that another player's device runs: it knows the bot's character and is never started.
class DummyAircraftBotAi : public AircraftBotAI {
public:
    using AircraftBotAI::AircraftBotAI;
};
