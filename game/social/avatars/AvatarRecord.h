#pragma once

#include <string>

#include "engine/objects/Shared.h"
#include "game/social/networks/SocialPlatform.h"

class BaseSprite;
class SpriteCollection;

namespace SocialNetworks::Avatars {
// A cell of the registry's atlas. It isn't given to another picture while anybody holds this.
struct AvatarRecord {
    Shared<SpriteCollection> Collection;
    int Index = 0;
    std::string Name;  // of its sprite
    std::string Uid;
    SocialPlatform Platform = SocialPlatform::Undefined;

    void ShowOn(BaseSprite& sprite) const;
};
}
