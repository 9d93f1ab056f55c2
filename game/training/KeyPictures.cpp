#include "game/training/KeyPictures.h"

#include "engine/input/Key.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/SpriteCollection.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/layout/StretchImageByText.h"

// Pictures are named after the letters of an American keyboard. If the player's keyboard has other letters on these keys, and there is a
// picture with that name, it is shown instead: with a French keyboard, "qeBtns" becomes "AEBtns".
static std::string OnThisKeyboard(const std::string& picture) {
    const size_t end = picture.find_first_of("_B");  // where the letters end, before "Btn", "Btns" or "_Btns"
    std::string own;
    for (const char letter : picture.substr(0, end)) own += KeyCaption(KeyNamed({&letter, 1}));
    own += picture.substr(end);
    return SpriteCollection::WithPicture(own) ? own : picture;
}

void KeyPictures::RememberMargin() {
    if (imageStretcher) defaultAddToTextLength = imageStretcher->addToTextLength;
}

void KeyPictures::SetBtnsSprite(const Ref<BaseSprite>& sprite, const std::string& spriteName) {
    sprite->object.Active(true);
    sprite->picture = OnThisKeyboard(spriteName);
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
