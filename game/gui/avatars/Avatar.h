#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/link/networks/Player.h"

class BaseSprite;
class PlayerStateVisualizer;
namespace SocialNetworks::Avatars {
struct AvatarRecord;
}

// A player's picture from their social network, with a placeholder until it is loaded, and marks for VIPs and for who is online.
//     avatar->Init(player);  avatar->DownloadAvatar();
class Avatar : public Component {
public:
    Ref<BaseSprite> unknownAvatarSprite;  // may be missing, like playerStateVisualizer
    Ref<BaseSprite> avatarTexture;
    Ref<PlayerStateVisualizer> playerStateVisualizer;

    void Init(const Tanks::Models::Player& shown);
    void DownloadAvatar();  // does nothing for a player without a network
    void Show();

    void WhenWoken() override;
    void WhenEnabled() override { ShowState(); }

    // Spare: nothing calls these.
    void Hide();

private:
    void OnAvatar(bool success, const Shared<SocialNetworks::Avatars::AvatarRecord>& record);
    void ShowState();

    std::optional<Tanks::Models::Player> player;
    Shared<SocialNetworks::Avatars::AvatarRecord> avatarRec;  // while it is held, the Registry keeps the picture
    bool isSubscribed = false;
};
