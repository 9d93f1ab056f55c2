#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

// What differs from one installation to the next: where the servers are and which keys they share with the game.
//
// {"signingKey": "...",
//  "regions": [{"region": "Europe", "gameServer": "https://host:port",
//               "roomServer": "host:port", "roomKey": "..."}],
//  "services": {"store": "http://host:port", "attributionKey": "..."},
//  "bundleHost": "https://host/folder",
//  "links": {"urlEULAEnglish": "https://..."}}      or the name of a file beside this one that has them. It may be missing
struct ServerSettings {
    struct Region {
        std::string region, gameServer, roomServer, roomKey;
    };

    std::string signingKey;
    std::vector<Region> regions;
    std::string bundleHost;                       // serves newer content than was installed; may be empty
    std::map<std::string, std::string> links;     // pages on the web, by the names that the game looks for
    std::map<std::string, std::string> services;  // outside hosts, each with its scheme, and their keys, whose names end in "Key"

    const Region* Find(const std::string& region) const;
    std::string Service(const std::string& name) const;  // empty when it isn't named

    // Those of this run; empty until a file is loaded. A file that can't be used is logged and changes nothing.
    static const ServerSettings& Current();
    static bool Load(const std::filesystem::path& file);
};
