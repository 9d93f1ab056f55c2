#pragma once

#include "game/bots/brain/BotBehaviour.h"

// It takes the nearest enemy and stays with him, and fires soonest.
class AgressorBehaviour : public BotBehaviour {
public:
    using BotBehaviour::BotBehaviour;

    float FindingTargetDelay() override;
    float FindingPosDelay() override;
    float FireDelay() override { return ReactionTime(/*fewestMilliseconds=*/20); }
    void FindTarget() override;
};
