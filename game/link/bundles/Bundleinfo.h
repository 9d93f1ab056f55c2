#pragma once

#include <filesystem>
#include <string>

#include "engine/content/ContentHash.h"

namespace ContentBundles {
// A bundle listed in a manifest, on the device or on the web.
struct Bundleinfo {
    std::string bundleName, pathOrUri;
    ContentHash hash;
    long long size = 0;  // bytes; 0 if unknown

    static Bundleinfo FromRemotePath(std::string name, std::string address, ContentHash hash, long long size) {
        return {std::move(name), std::move(address), hash, size};
    }

    // Spare: nothing calls these.
    static Bundleinfo FromLocalPath(std::string name, const std::filesystem::path& file, ContentHash hash) {
        return {std::move(name), file, hash, static_cast<long long>(std::filesystem::file_size(file))};
    }
};
}
