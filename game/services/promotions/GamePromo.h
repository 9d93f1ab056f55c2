#pragma once

#include <map>
#include <string>

#include "game/options/Json.h"
#include "game/social/networks/SocialPlatform.h"

enum class Game;

// Another game of the maker, and where each store has it. An empty id: that store doesn't.
struct GamePromo {
    Game GameId{};  // Undefined for a game that isn't one of the ten editions
    std::string Name, Texture;
    std::string GoogleBundleId, AmazonBundleId, WsaPdpId, IosId, IosScheme, MacId;
    std::map<SocialPlatform, std::string> webUrls;

    static GamePromo fromDictionary(const Json& dict);
    bool IsOfferedHere() const;  // on this device, and it isn't the game that runs
    void OpenApp() const;        // or its page in the store
};
