#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

struct ObjectsForQualityCutting {
    static constexpr int MAX_QUALITY = 3;  // the best level is 4: there an object without a maxQuality of its own is hidden

    Ref<SceneObject> targetObject;
    int minQuality = 0, maxQuality = MAX_QUALITY;  // both included
};

// Shows each of its objects only within a range of quality levels. QualityCutter has lists for each level.
class QualityCutter2 : public Component {
public:
    std::vector<ObjectsForQualityCutting> objectsForQualityCheck;

    void CheckAndRepaintAll();

    void WhenWoken() override;
    void BeforeFirstFrame() override { CheckAndRepaintAll(); }
};
