#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class BoxCollider2D;
class SlicedSprite;
class TextMesh;

// Fits a frame, the sliced sprite on its child "sprFrame", around the text on the same object.
class StretchImageByText : public Component {
public:
    float addToTextLength = 15, addToTextHeight = 15;  // room around the text, for both sides together
    bool dontStretchHeight = false;
    Ref<BoxCollider2D> boxCollider;  // optional; resized with the frame

    void StretchImage();

    void WhenWoken() override;
    void WhenEnabled() override { StretchImage(); }
    void BeforeFirstFrame() override { StretchImage(); }

private:
    void StretchCollider();

    Ref<TextMesh> textMesh;
    Ref<SlicedSprite> frame;
    Vec2 frameInitialSize;
    Vec3 colliderCentre, colliderSize;  // initial values
};
