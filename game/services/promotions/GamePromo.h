#pragma once

#include <map>
#include <string>

#include "game/foundation/tools/Json.h"
#include "game/link/networks/SocialPlatform.h"

enum class Game;

// Another of the developers' games, and its id in each store. An empty id means that the store doesn't have it.
struct GamePromo {
    Game GameId{};  // Undefined for a game that isn't one of the ten editions
    std::string Name, Texture;
    std::string GoogleBundleId, AmazonBundleId, IosId, MacId;
    std::string WsaPdpId, IosScheme;  // spare: nothing reads them
    std::map<SocialPlatform, std::string> webUrls;

    static GamePromo fromDictionary(const Json& dict);
    bool IsOfferedHere() const;  // it exists for this device, and isn't the running game
    void OpenApp() const;        // or its store page, if it isn't installed
};
