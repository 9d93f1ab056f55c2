#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/ContentHash.h"

// Lists the bundles of a content folder. It is itself an asset: "manifest" of type "json", in the bundle named after the
// platform ("Linux", "Android") beside all others.
struct ContentManifest {
    struct Bundle {
        std::string name;  // its path below the manifest's folder: "drovane/vehicles"
        ContentHash hash;
        std::vector<std::string> needs;  // every bundle that it refers to, directly or through others
    };
    std::vector<Bundle> bundles;  // sorted by name: who searches by the beginning of a name finds the shortest first
    ContentHash resources;        // of the resources that were packed with them: the bundles' scenes use places and models from there

    static ContentManifest Parse(std::string_view json);                   // throws ContentError
    static ContentManifest Read(const std::filesystem::path& bundleFile);  // throws ContentError
    std::string Json() const;

    const Bundle* Find(std::string_view name) const;    // the exact name; none when unknown
    std::vector<std::string> NamesWithVariant() const;  // such as "drovane/vehicles.high", one of several kinds of "drovane/vehicles"
};

// Names of bundles and resources come from data and from other players: only a plain relative path passes
// (not empty, no "..", no leading "/", no backslash).
bool IsContentName(std::string_view name);
