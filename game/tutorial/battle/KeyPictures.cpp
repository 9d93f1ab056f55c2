#include "game/tutorial/battle/KeyPictures.h"

#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/layout/StretchImageByText.h"

void KeyPictures::RememberMargin() {
    if (imageStretcher) defaultAddToTextLength = imageStretcher->addToTextLength;
}

void KeyPictures::SetBtnsSprite(const Ref<BaseSprite>& sprite, const std::string& spriteName) {
    sprite->object.Active(true);
    sprite->picture = spriteName;
    Align();
}

void KeyPictures::Align() {
    if (!imageStretcher) return;
    const float text = MessageLabel()->EstimatedBounds(MessageLabel()->text).width;
    float end = text;
    for (const auto& sprite : {spr, sprAlt}) {
        if (!sprite || !sprite->object.Active()) continue;
        const float width = sprite->Area().width;
        sprite->object.pose.position = {end + sprXPadding + width / 2, 0, 0};
        end += sprXPadding + width;
    }
    imageStretcher->addToTextLength = defaultAddToTextLength + end - text;
    imageStretcher->StretchImage();
}

void KeyPictures::HideBtnsSprite() {
    for (const auto& sprite : {spr, sprAlt})
        if (sprite) sprite->object.Active(false);
    if (imageStretcher) imageStretcher->addToTextLength = defaultAddToTextLength;
}
