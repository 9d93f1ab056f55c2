#pragma once

#include "game/bots/brain/TargetBehaviour.h"

// The learner's opponent: it aims at him and never fires, for BotAI starts no shooting for it. In Halvren it takes no notice of him.
class TutorialBehaviour : public TargetBehaviour {
public:
    using TargetBehaviour::TargetBehaviour;

    float FindingPosDelay() const override;
    void FindTarget() override;

protected:
    void OnDamage(int attackerId) override;
};
