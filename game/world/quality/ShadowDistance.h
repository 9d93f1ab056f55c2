#pragma once

#include <optional>
#include <string>

#include "engine/objects/Component.h"

// Sets how far shadows reach in this scene at one quality level.
class ShadowDistance : public Component {
public:
    std::string qualityName;  // one of QualityLevels::Names()
    float shadowDistance = 0;
    bool restoreOnDestroy = false;

    void UpdateShadowDistance();

    void WhenWoken() override;
    void BeforeFirstFrame() override { UpdateShadowDistance(); }
    void WhenDestroyed() override;
    void CheckContent() override;

private:
    bool IsItsLevel() const;

    std::optional<float> oldDistance;  // the distance before this one came into force
};
