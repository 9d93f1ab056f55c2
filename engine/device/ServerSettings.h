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
//  "links": {"urlEULAEnglish": "https://..."}}      or the name of a file with the links, beside this one. It may be missing
struct ServerSettings {
    struct Region {
        std::string region, gameServer, roomServer, roomKey;
    };

    std::string signingKey;
    std::vector<Region> regions;
    std::string bundleHost;                       // serves newer content than the installed one; may be empty
    std::map<std::string, std::string> links;     // web pages, by the names that the game uses
    std::map<std::string, std::string> services;  // addresses of outside services, and their keys, whose names end in "Key"

    const Region* Find(const std::string& region) const;
    std::string Service(const std::string& name) const;  // empty if there is none

    // This run's settings, empty until a file is loaded. A file that can't be used is logged and changes nothing.
    static const ServerSettings& Current();
    static bool Load(const std::filesystem::path& file);
};
