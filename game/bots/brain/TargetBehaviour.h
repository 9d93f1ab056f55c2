#pragma once

#include "game/bots/brain/BotBehaviour.h"

// The easiest opponent, a target for others. It leaves the choice of an enemy to BotAI, but at times goes after whoever hits it.
class TargetBehaviour : public BotBehaviour {
public:
    using BotBehaviour::BotBehaviour;

    float FindingTargetDelay() const override;
    float FindingPosDelay() const override;
    float FireDelay() const override { return ReactionTime(/*fewestMilliseconds=*/75); }
    void FindTarget() override {}

protected:
    void OnDamage(int attackerId) override;
    void TryRevenge(int attackerId);
};
