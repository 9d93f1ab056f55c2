#pragma once

#include <string>

#include "game/link/requests/WorldRegion.h"

namespace Http {
// A region's game server.
struct Server {
    WorldRegion region = WorldRegion::Europe;
    std::string protocol;    // "https"
    std::string domain;      // host, with the port if it isn't the default
    std::string netPostfix;  // gives the players of each region separate battle rooms

    std::string Url() const { return protocol + "://" + domain; }
};
}
