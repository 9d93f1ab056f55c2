#pragma once

#include "engine/objects/Component.h"

class SlicedSprite;
class TextMesh;

// What the ad network's stand-in plays instead of a video.
class AdScreen : public Component {
public:
    static Task<bool> Play(float seconds, bool isRewarded);  // true if it was watched to the end

    Ref<TextMesh> countdown;
    Ref<SlicedSprite> progress;  // at its full width
    Ref<SceneObject> actor;      // crosses the picture
    float actorsWay = 1000;

    void Close() { isClosed = true; }

    void WhenWoken() override;

private:
    bool isClosed = false;
};
