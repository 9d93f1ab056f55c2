/*
 * Makes a sprite show this record's cell of the shared atlas.
 */
#include "game/gui/avatars/AvatarRecord.h"

#include "engine/sprites/BaseSprite.h"

void SocialNetworks::Avatars::AvatarRecord::ShowOn(BaseSprite& sprite) const {
    sprite.collection = Collection;
    sprite.picture = Name;
}
