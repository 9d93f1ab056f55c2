#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/content/ContentHash.h"

// Writes what ContentBundle reads:
//     bundle HASH LENGTH        the hash and the length in bytes of the table
//     [[name, type, length, hash], ...]
//     the assets' bytes, in the table's order
// The table holds every asset's hash, so its own hash stands for the whole bundle.

struct AssetToPack {
    std::string name, type, bytes;
};

// Sorts the assets, so that equal content gives equal files, and replaces the file atomically. Throws ContentError if two assets share name
// and type, or if the file can't be written.
ContentHash WriteBundle(const std::filesystem::path& file, std::vector<AssetToPack> assets);

void WriteWholeFile(const std::filesystem::path& file, std::string_view bytes);  // atomically
