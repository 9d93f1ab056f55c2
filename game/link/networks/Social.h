#pragma once

#include <optional>
#include <string>

#include "game/link/networks/SocialPlatform.h"

class JsonPrefs;

namespace Tanks::Models {
// A player's identity in a social network.
struct Social {
    SocialPlatform platform = SocialPlatform::Undefined;
    std::string uid;
    std::string FirstName, LastName, AvatarURL;  // known only for this device's user

    static std::optional<Social> Create(const JsonPrefs& player);  // reads the id from the player's own JSON object
    std::string ToString() const;
};
}
