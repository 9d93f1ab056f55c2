#pragma once

#include <optional>
#include <string>

#include "game/foundation/tools/Json.h"
#include "game/link/profile/Price.h"

namespace Bravik::Offers {
// Another of the developers' games, and the reward for installing it.
struct GameOffer {
    bool enabled = false;
    std::string id;                   // also the name of its icon
    std::string name, bundleId, url;  // bundleId is the id of its package
    ProfileInfo::Price award;

    static GameOffer fromDictionary(const std::string& gameId, const Json& dict);
};
}
