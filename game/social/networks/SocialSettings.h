#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"

// Where the social networks join the game. None is linked in yet, so it tells at once that the game runs without one.
class SocialSettings : public Component {
public:
    static bool IsWebPlatform() { return false; }  // the game runs inside a network's page
    static bool HasAvailableSocialServices() { return false; }
    static std::vector<std::pair<std::string, std::string>> GetAuthParams() { return {}; }  // tell the game server who is logged in

    static Event<> OnLastInviteChanged;  // the player may earn fuel by inviting friends, or no longer

    void BeforeFirstFrame() override;
};
