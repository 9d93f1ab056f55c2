#pragma once

#include "game/bots/brain/BotBehaviour.h"

// Without a target, it soon takes the nearest enemy. It also fires sooner than other bots.
class AgressorBehaviour : public BotBehaviour {
public:
    using BotBehaviour::BotBehaviour;

    float FindingTargetDelay() const override;
    float FindingPosDelay() const override;
    float FireDelay() const override { return ReactionTime(/*fewestMilliseconds=*/20); }
    void FindTarget() override;
};
