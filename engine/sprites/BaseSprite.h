#pragma once

#include <string>

#include "engine/sprites/Anchor.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/SpriteCollection.h"

// What all kinds of sprites have in common.
class BaseSprite : public FlatRenderer {
public:
    std::string picture;                  // its name; an unknown one is logged, and the last picture stays
    Shared<SpriteCollection> collection;  // none: whichever has the picture
    Vec3 scale = Vec3::One;               // in addition to its object's own; negative values flip the picture
    ::Anchor anchor = Anchor::OfPicture;

    const SpriteCollection::Picture* Current();  // null without a picture
    Vec2 PictureSize();                          // before scale
    Vec2 AnchorShare();                          // the point at its object's position, as a fraction of its size

    Rect Area() override;
    void CheckContent() override { Current(); }  // which logs an unknown picture

protected:
    virtual Vec2 Size() { return PictureSize(); }  // before scale

    // The texture to paint with; null while there is nothing to see.
    const Texture* CurrentTexture();

private:
    void Find();

    Shared<SpriteCollection> shownCollection;  // what `collection` and `picture` were when `current` was found
    std::string shownPicture;
    const SpriteCollection::Picture* current = nullptr;
};

Rect TexelsOf(const SpriteCollection::Picture& picture);  // from its lower left corner to the upper right one
