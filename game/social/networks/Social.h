#pragma once

#include <optional>
#include <string>

#include "game/social/networks/SocialPlatform.h"

class JsonPrefs;

namespace Tanks::Models {
// Who a player is in a social network.
struct Social {
    SocialPlatform platform = SocialPlatform::Undefined;
    std::string uid;
    std::string FirstName, LastName, AvatarURL;  // known only of the user of this device

    static std::optional<Social> Create(const JsonPrefs& player);  // the game server names the id in the player's own object
    std::string ToString() const;
};
}
