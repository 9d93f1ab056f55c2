#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Shows and hides scenery by quality level. A level without a setting of its own uses that of the nearest level below. In QualityCutter2,
// each object has a range of levels instead.
class QualityCutter : public Component {
public:
    // Must name everything that its level shows and hides, because another level's setting isn't undone.
    struct QualityCutterSetting {
        int qualityLevel = 0;
        std::vector<Ref<SceneObject>> objectsToEnable, objectsToDisable;
    };
    std::vector<QualityCutterSetting> settings;  // the first is only for when no other fits; its own level is never compared

    void Refresh();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Refresh(); }

private:
    const QualityCutterSetting* FindCurrentSetting();
};
