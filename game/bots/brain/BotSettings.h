#pragma once

#include "engine/objects/Component.h"
#include "game/bots/brain/DelayRange.h"

// How bots drive and decide: the template "BotSettings" among the edition's vehicles. The game server decides how many bots there are, and
// of which character. Times are in seconds.
class BotSettings : public Component {
public:
    float clearWaypointSqrDistance = 1;         // squared metres; a nearer corner of the path counts as reached
    DelayRange stopSqrDistanceToOtherVehicles;  // squared metres; a nearer enemy becomes the target; random for each bot

    // A bot that neither moves nor turns for a while is stuck, and backs up.
    float stuckAngle = 0;  // degrees
    DelayRange timesToStuck, timesToMoveBack;
    DelayRange moveBackSpeeds;  // 1: full throttle

    DelayRange pathUpdateDelays;
    DelayRange revengeDelays, revengeTimes;  // the delay before a chase, and how long it lasts

    // Between two choices of a destination, a target or a bonus. Most names end in the character of the bots that they are for; `Target` is
    // one of these characters.
    DelayRange findingPosDelaysTarget, findingPosDelaysFighter, findingPosDelaysAgressor, findingPosDelaysTutorial;
    DelayRange findingTargetDelaysTarget, findingTargetDelaysFighter, findingTargetDelaysAgressor;
    DelayRange seekingBonusDelays;

    float stuckVelocitySqrMagnitude = 2;          // squared metres; a bot that moves less in `timesToStuck` may be stuck
    float stuckMinSqrDistanceToOtherVehicle = 5;  // spare: nothing reads it
    float bonusSeekingRadius = 20;                // metres
    float targetBotRevengeChance = 85;            // percent, for each hit
    float oneShotTargetCheckDistance = 20;        // squared metres to an enemy that one shot would destroy
    float broForgivenessTimeout = 40;             // how long a countryman who attacked is an enemy
    float setTargetPreferenceDelay = 15;          // between two random choices whether to hunt only people

    static inline Ref<BotSettings> Instance;
    static Task<> AssetLoading();
    static const BotSettings& InForce();  // the defaults until the template has loaded, because players who join late meet bots before that

    void WhenWoken() override { Instance = this; }

    // Spare: nothing calls it. Null without an instance; throws if it is of another class.
    template <class T>
    static Ref<T> GetInstanceOfType() {
        return Instance ? &dynamic_cast<T&>(*Instance) : nullptr;
    }
};
