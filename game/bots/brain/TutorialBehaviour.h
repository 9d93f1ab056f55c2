#pragma once

#include "game/bots/brain/TargetBehaviour.h"

// The learner's opponent. It aims at the learner but never fires, because BotAI doesn't start its shooting. In Halvren it leaves the
// choice of its target to BotAI, and doesn't respond to hits.
class TutorialBehaviour : public TargetBehaviour {
public:
    using TargetBehaviour::TargetBehaviour;

    float FindingPosDelay() const override;
    void FindTarget() override;

protected:
    void OnDamage(int attackerId) override;
};
