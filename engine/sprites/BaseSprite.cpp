#include "engine/sprites/BaseSprite.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"

SCENE_CLASS(BaseSprite, FlatRenderer, picture, collection, scale, anchor)

const SpriteCollection::Picture* BaseSprite::Current() {
    if (picture != shownPicture || collection != shownCollection) Find();
    return current;
}

void BaseSprite::Find() {
    // The new picture may be in another collection.
    if (!picture.empty() && !(collection && collection->Find(picture)))
        if (const auto other = SpriteCollection::WithPicture(picture)) collection = other;
    const auto* found = collection ? collection->Find(picture) : nullptr;
    if (found || picture.empty()) {
        current = found;
    } else {
        Log::Error(Describe() + ": there is no picture '" + picture + "'" + (collection ? " in " + collection->name : ""));
        picture = shownPicture;
        collection = shownCollection;
    }
    shownPicture = picture;
    shownCollection = collection;
}

Vec2 BaseSprite::PictureSize() {
    const auto* shown = Current();
    return shown ? shown->size : Vec2{};
}

const Texture* BaseSprite::CurrentTexture() {
    return Current() ? shownCollection->Texture() : nullptr;
}

Vec2 BaseSprite::AnchorShare() {
    const auto* shown = Current();
    return ShareOf(anchor, shown ? shown->anchor : Vec2{0.5f, 0.5f});
}

Rect BaseSprite::Area() {
    return AreaAround(AnchorShare(), Size() * Vec2{scale.x, scale.y});
}

Rect TexelsOf(const SpriteCollection::Picture& picture) {
    const Vec2 size = picture.textureHigh - picture.textureLow;
    return {picture.textureLow.x, picture.textureLow.y, size.x, size.y};
}
