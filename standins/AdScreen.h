#pragma once

#include "engine/objects/Component.h"

class SlicedSprite;
class TextMesh;

// What the stand-in for an ad network plays in place of a film.
class AdScreen : public Component {
public:
    static Task<bool> Play(float seconds, bool isRewarded);  // true when it was watched to its end

    Ref<TextMesh> countdown;
    Ref<SlicedSprite> progress;  // at its full width
    Ref<SceneObject> actor;      // crosses the picture
    float actorsWay = 1000;

    void Close() { isClosed = true; }

    void WhenWoken() override;

private:
    bool isClosed = false;
};
