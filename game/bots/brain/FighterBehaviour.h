#pragma once

#include "game/bots/brain/BotBehaviour.h"

// Targets the weakest enemy.
class FighterBehaviour : public BotBehaviour {
public:
    using BotBehaviour::BotBehaviour;

    float FindingTargetDelay() const override;
    float FindingPosDelay() const override;
    float FireDelay() const override { return ReactionTime(/*fewestMilliseconds=*/50); }
    void FindTarget() override;
};
