#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "game/social/players/Player.h"

// Stand-in: the picture of a player from his social network. No pictures are fetched yet, so only the placeholder shows.
class Avatar : public Component {
public:
    Ref<BaseSprite> unknownAvatarSprite;  // may be missing
    Ref<BaseSprite> avatarTexture;

    void Init(const Tanks::Models::Player& player);
    void DownloadAvatar() {}

    void WhenWoken() override { avatarTexture->object.Active(false); }
};
