#pragma once

#include <string>

#include "engine/objects/Shared.h"
#include "game/link/networks/SocialPlatform.h"

class BaseSprite;
class SpriteCollection;

namespace SocialNetworks::Avatars {
// A user's picture, as a cell in the Registry's atlas. The cell isn't reused while anything holds this record.
struct AvatarRecord {
    Shared<SpriteCollection> Collection;
    int Index = 0;
    std::string Name;  // of its sprite
    std::string Uid;
    SocialPlatform Platform = SocialPlatform::Undefined;

    void ShowOn(BaseSprite& sprite) const;
};
}
