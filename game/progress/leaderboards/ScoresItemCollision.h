#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ScoresItem;

// Stands on a child of a row that climbs, and tells which other rows of the page this row meets: each once, the nearest first, however long
// a frame takes.
class ScoresItemCollision : public Component {
public:
    float reach = 40;  // rows touch when they are this near; less than a row's height
    Handler<Ref<ScoresItem>> TriggerEnteredEvent;

    void EachFrameLate() override;

private:
    float lastHeight = 0;
    std::vector<Ref<ScoresItem>> touched;
};
