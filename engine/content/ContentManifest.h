#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/ContentHash.h"

// Lists the bundles of a content folder. The manifest is itself an asset, "manifest" of type "json", in a bundle that is named after the
// platform ("Linux", "Android").
struct ContentManifest {
    struct Bundle {
        std::string name;  // its path below the manifest's folder: "drovane/vehicles"
        ContentHash hash;
        std::vector<std::string> needs;  // all bundles that it refers to, directly or indirectly
    };
    std::vector<Bundle> bundles;  // sorted by name, so a search by prefix finds the shortest name first
    ContentHash resources;        // of the resources packed with the bundles, whose scenes use places and models from them

    static ContentManifest Parse(std::string_view json);                   // throws ContentError
    static ContentManifest Read(const std::filesystem::path& bundleFile);  // throws ContentError
    std::string Json() const;

    const Bundle* Find(std::string_view name) const;    // by its exact name; null if unknown
    std::vector<std::string> NamesWithVariant() const;  // such as "drovane/vehicles.high", a variant of "drovane/vehicles"
};

// Names of bundles and resources come from data and from other players, so only plain relative paths are accepted: not empty, and without
// "..", a backslash or a leading "/".
bool IsContentName(std::string_view name);
