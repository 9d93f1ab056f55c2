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

// Stretches a filler over a background. Lengths are measured along the bar.
class ProgressBar : public Component, public IProgressBar {
public:
    Ref<BaseSprite> bg;
    Ref<SlicedSprite> fillerSliced;  // a bar has one of these three
    Ref<TiledSprite> fillerTiled;
    Ref<ClippedSprite> fillerClipped;
    float minFillerLength = 0;
    float fullSize = 0;                                     // of the filler; 0: its length in the scene. Init converts it to world units
    float leftGradientBorder = 0, rightGradientBorder = 0;  // fixed ends of the filler, which don't stretch
    float rightBorder = 0;                                  // used only by DeltaProgressBar
    bool isVertical = false;
    float startPercentage = -1;  // the initial value; below 0, the bar stays as it is in the scene

    float Percentage() const override { return cachedBarPercentage; }
    void Percentage(float value) override;

    void BarColor(Colour colour);
    void BGColor(Colour colour);

    float FillerWidth() const;  // in world units
    float FillerEdge() const;   // where the filled part ends, in coordinates of the filler's parent
    template <class T>
    Ref<T> GetTypedFiller() {
        return usedFillerSprite.template As<T>();
    }

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void BarSprite(const std::string& name);
    float FillerEdgeCorrected() const;  // FillerEdge without the fixed end

protected:
    virtual void Init();
    float clearSize = 0;  // of the part that stretches, in world units
    Ref<BaseSprite> usedFillerSprite;

private:
    void Refill();
    Vec2* FillerDimensions();  // null for a clipped filler

    CachedValue<float> cachedBarPercentage;
    bool isInited = false, wasSet = false;
};
