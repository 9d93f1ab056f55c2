#pragma once

#include <optional>
#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/foundation/time/CachedValue.h"

class BaseSprite;
class ClippedSprite;
class SlicedSprite;
class TiledSprite;

struct IProgressBar {
    virtual ~IProgressBar() = default;
    virtual float Percentage() const = 0;  // 0..1
    virtual void Percentage(float value) = 0;
};

// Stretches a filler over a background. Lengths run along the bar.
class ProgressBar : public Component, public IProgressBar {
public:
    Ref<BaseSprite> bg;
    Ref<SlicedSprite> fillerSliced;  // a bar has one of these three
    Ref<TiledSprite> fillerTiled;
    Ref<ClippedSprite> fillerClipped;
    float minFillerLength = 0;
    float fullSize = 0;                                     // of the filler; 0: as it stands in the scene. Init scales it to the world
    float leftGradientBorder = 0, rightGradientBorder = 0;  // ends of the filler that don't shrink
    float rightBorder = 0;                                  // for a DeltaProgressBar
    bool isVertical = false;
    float startPercentage = -1;  // shown at the start; below 0: what the scene shows

    float Percentage() const override { return cachedBarPercentage; }
    void Percentage(float value) override;

    void BarColor(Colour colour);
    void BGColor(Colour colour);

    float FillerWidth() const;  // in the world
    float FillerEdge() const;   // where the filled part ends, in the frame of the filler's parent
    template <class T>
    Ref<T> GetTypedFiller() {
        return usedFillerSprite.template As<T>();
    }

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void BarSprite(const std::string& name);
    float FillerEdgeCorrected() const;  // without its fixed end

protected:
    virtual void Init();
    float clearSize = 0;  // of the part that stretches, in the world
    Ref<BaseSprite> usedFillerSprite;

private:
    void Refill();
    Vec2* FillerDimensions();  // null for a clipped one

    CachedValue<float> cachedBarPercentage;
    bool isInited = false, wasSet = false;
};
