#pragma once

#include <string>

#include "game/link/requests/WorldRegion.h"

namespace Http {
// A region's game server.
struct Server {
    WorldRegion region = WorldRegion::Europe;
    std::string protocol;    // "https"
    std::string domain;      // host, and port where it isn't the usual one
    std::string netPostfix;  // keeps the players of different regions in battle rooms of their own

    std::string Url() const { return protocol + "://" + domain; }
};
}
