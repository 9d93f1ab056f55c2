#pragma once

#include "engine/objects/Component.h"
#include "game/gui/avatars/AvatarRecord.h"

// Spare: shows a network user's picture on its object's sprite.
class SpriteAvatar : public Component {
public:
    SocialPlatform platform = SocialPlatform::Undefined;
    std::string uid;

    void LoadAvatar();
    void LoadAvatar(SocialPlatform ofNetwork, std::string userId);

    void BeforeFirstFrame() override { LoadAvatar(); }

private:
    void OnAvatar(bool success, const Shared<SocialNetworks::Avatars::AvatarRecord>& record);

    Shared<SocialNetworks::Avatars::AvatarRecord> avatarRec;  // held, so that its picture stays in the atlas
};
