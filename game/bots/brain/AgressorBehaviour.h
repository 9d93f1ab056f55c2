#pragma once

#include "game/bots/brain/BotBehaviour.h"

// A bot of this character takes the nearest enemy, stays with him, and fires sooner than the others.
class AgressorBehaviour : public BotBehaviour {
public:
    using BotBehaviour::BotBehaviour;

    float FindingTargetDelay() const override;
    float FindingPosDelay() const override;
    float FireDelay() const override { return ReactionTime(/*fewestMilliseconds=*/20); }
    void FindTarget() override;
};
