/*
 * Puts a clan's emblem on a sprite, setting the collection first because the name is looked up
 * there.
 */
#include "game/social/clans/ClanEmblems.h"

#include "engine/sprites/BaseSprite.h"

void ClanEmblems::Show(BaseSprite& sprite, const std::string& image) {
    sprite.collection = Shared<SpriteCollection>::Load("ClanEmblems");
    sprite.picture = sprite.collection->Find(image) ? image : "clan_star";
}
