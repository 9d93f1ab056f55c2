#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ScoresItem;

// Sits on a child of a climbing row and reports the rows that it meets: each once, the nearest first, however long a frame takes.
class ScoresItemCollision : public Component {
public:
    float reach = 40;  // the distance at which rows touch; less than a row's height
    Handler<Ref<ScoresItem>> TriggerEnteredEvent;

    void EachFrameLate() override;

private:
    float lastHeight = 0;
    std::vector<Ref<ScoresItem>> touched;
};
