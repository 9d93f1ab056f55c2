#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"
#include "game/options/Json.h"

namespace Bravik::Offers {
// Another of the developers' games, and the reward for installing it.
struct GameOffer {
    bool enabled = false;
    std::string id;  // also the name of its icon
    std::string name, bundleId, url;
    ProfileInfo::Price award;

    static GameOffer fromDictionary(const std::string& gameId, const Json& dict);
};
}
