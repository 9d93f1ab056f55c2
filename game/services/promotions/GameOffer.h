#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"
#include "game/options/Json.h"

namespace Bravik::Offers {
// Another game of the maker, and what the player gets for installing it.
struct GameOffer {
    bool enabled = false;
    std::string id;  // also of its icon
    std::string name, bundleId, url;
    ProfileInfo::Price award;

    static GameOffer fromDictionary(const std::string& gameId, const Json& dict);
};
}
