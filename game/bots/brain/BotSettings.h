#pragma once

#include "engine/objects/Component.h"
#include "game/bots/brain/DelayRange.h"

// How bots drive and decide: the template "BotSettings" among the edition's vehicles. How many there are, and of which
// character, the game server says. Times are seconds.
class BotSettings : public Component {
public:
    float clearWaypointSqrDistance = 1;         // a corner of the path that is nearer is reached
    DelayRange stopSqrDistanceToOtherVehicles;  // an enemy who is nearer becomes the target; drawn once for each bot

    // Stuck is who neither moves nor turns for a time. He backs up.
    float stuckAngle = 0;  // degrees
    DelayRange timesToStuck, timesToMoveBack;
    DelayRange moveBackSpeeds;  // 1: full throttle

    DelayRange pathUpdateDelays;
    DelayRange revengeDelays, revengeTimes;  // before a chase, and of it

    // Between two choices of a destination, of a target and of a bonus. The last word is the bot's character: `Target` is one, too.
    DelayRange findingPosDelaysTarget, findingPosDelaysFighter, findingPosDelaysAgressor, findingPosDelaysTutorial;
    DelayRange findingTargetDelaysTarget, findingTargetDelaysFighter, findingTargetDelaysAgressor;
    DelayRange seekingBonusDelays;

    float stuckVelocitySqrMagnitude = 2;          // squared metres in one of the `timesToStuck`
    float stuckMinSqrDistanceToOtherVehicle = 5;  // spare: nothing reads it
    float bonusSeekingRadius = 20;                // metres
    float targetBotRevengeChance = 85;            // percent, for each hit
    float oneShotTargetCheckDistance = 20;        // squared metres to an enemy who is nearly finished
    float broForgivenessTimeout = 40;             // so long a countryman who attacked is an enemy
    float setTargetPreferenceDelay = 15;          // between two draws of whether to hunt only people

    static inline Ref<BotSettings> Instance;
    static Task<> AssetLoading();
    static const BotSettings& InForce();  // the defaults until the asset has come: a late joiner meets bots before that

    void WhenWoken() override { Instance = this; }

    // Spare: nothing calls these.
    // None without an instance; throws when it is of another class.
    template <class T>
    static Ref<T> GetInstanceOfType() {
        return Instance ? &dynamic_cast<T&>(*Instance) : nullptr;
    }
};
