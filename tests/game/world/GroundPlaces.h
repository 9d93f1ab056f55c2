#pragma once

#include <string>
#include <vector>

#include "engine/content/Resources.h"

// All places on the ground that the edition's content has, so that a new one is tested, too.
inline std::vector<std::string> GroundPlaces() {
    Resources::Open(PACKED_CONTENT "/resources");
    const std::string folder = "Places/";
    std::vector<std::string> places;
    for (const std::string& path : Resources::Paths(folder, "template"))
        if (Resources::Read(path, "template")->find(" : GroundPlace\n") != std::string::npos) places.push_back(path.substr(folder.size()));
    return places;
}
