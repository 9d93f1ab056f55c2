#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ScoresItem;

// Tells which rows of its page a climbing row runs into: each once, the nearest first, however long a frame takes.
class ScoresItemCollision : public Component {
public:
    float reach = 40;  // rows touch when they are this near; less than a row's height
    Handler<Ref<ScoresItem>> TriggerEnteredEvent;

    void EachFrameLate() override;

private:
    float lastHeight = 0;
    std::vector<Ref<ScoresItem>> touched;
};
