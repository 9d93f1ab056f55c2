#include "game/gui/pictures/CountryFlags.h"

#include "engine/sprites/BaseSprite.h"
#include "game/foundation/tools/Format.h"
#include "game/options/GameDataEditions.h"

void CountryFlags::Show(BaseSprite& sprite, const std::string& countryCode) {
    const std::string code = Lowered(countryCode);
    sprite.collection = Shared<SpriteCollection>::Load("CountryFlags");
    sprite.picture = sprite.collection->Find(code) ? code : GameData::UNKNOWN_FLAG_NAME;
}
