#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Shows and hides scenery by the setting for the current quality level, or for the nearest one below it. QualityCutter2 has a range
// for each object.
class QualityCutter : public Component {
public:
    // Must name everything that its level shows and hides, because another level's setting isn't undone.
    struct QualityCutterSetting {
        int qualityLevel = 0;
        std::vector<Ref<SceneObject>> objectsToEnable, objectsToDisable;
    };
    std::vector<QualityCutterSetting> settings;  // the first one is used if no other fits, whatever its level

    void Refresh();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Refresh(); }

private:
    const QualityCutterSetting* FindCurrentSetting();
};
