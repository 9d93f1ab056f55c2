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
    Align(MessageLabel()->text);
}

// Each call widens the frame by half a picture.
void KeyPictures::Align(const std::string& text) {
    if (!imageStretcher) return;
    const float half = spr->Area().width / 2;
    spr->object.pose.position = {MessageLabel()->EstimatedBounds(text).width + half + sprXPadding, 0, 0};
    imageStretcher->addToTextLength += half + sprXPadding / 2;
    imageStretcher->StretchImage();
}

void KeyPictures::HideBtnsSprite() {
    spr->object.Active(false);
    if (imageStretcher) imageStretcher->addToTextLength = defaultAddToTextLength;
}
