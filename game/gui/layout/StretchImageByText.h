#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class BoxCollider2D;
class SlicedSprite;
class TextMesh;

// Keeps a frame, the sliced sprite on its child "sprFrame", round the text beside it.
class StretchImageByText : public Component {
public:
    float addToTextLength = 15, addToTextHeight = 15;
    bool dontStretchHeight = false;
    Ref<BoxCollider2D> boxCollider;  // grows with the frame; may be missing

    void StretchImage();

    void WhenWoken() override;
    void WhenEnabled() override { StretchImage(); }
    void BeforeFirstFrame() override { StretchImage(); }

private:
    void StretchCollider();

    Ref<TextMesh> textMesh;
    Ref<SlicedSprite> frame;
    Vec2 frameInitialSize;
    Vec3 colliderCentre, colliderSize;  // at the start
};
