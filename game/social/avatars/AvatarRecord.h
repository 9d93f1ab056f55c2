#pragma once

#include <string>

#include "engine/objects/Shared.h"
#include "game/social/networks/SocialPlatform.h"

class BaseSprite;
class SpriteCollection;

namespace SocialNetworks::Avatars {
// A user's picture: its cell in the atlas of the Registry. While anybody holds the record, the cell isn't given to another picture.
struct AvatarRecord {
    Shared<SpriteCollection> Collection;
    int Index = 0;
    std::string Name;  // of its sprite
    std::string Uid;
    SocialPlatform Platform = SocialPlatform::Undefined;

    void ShowOn(BaseSprite& sprite) const;
};
}
