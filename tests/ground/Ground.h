#pragma once

#include <gtest/gtest.h>

#include <set>

#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "harness/Driver.h"

// The edition's maps.
inline std::vector<std::string> Maps() {
    std::vector<std::string> maps;
    for (const Json& map : Catalogue("maps"))
        if (map.at("released") == true && map.at("scene") != "random_map") maps.push_back(map.at("scene"));
    return maps;
}

#if __has_feature(address_sanitizer)
constexpr bool underSanitizers = true;
#else
constexpr bool underSanitizers = false;
#endif

// The ids of those to test. All run the same code, so under the slow sanitizers the first vehicle of each group is enough.
inline std::vector<int> Vehicles() {
    std::vector<int> ids;
    std::set<int> groups;
    for (const Json& vehicle : Catalogue("vehicles"))
        if (vehicle.at("released") == true && (groups.insert(vehicle.at("group").get<int>()).second || !underSanitizers))
            ids.push_back(vehicle.at("id"));
    return ids;
}
