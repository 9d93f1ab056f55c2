#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/content/ContentHash.h"

// Writes what ContentBundle reads:
//     bundle HASH LENGTH        the hash and the length in bytes of the table
//     [[name, type, length, hash], ...]
//     the assets' bytes, one after the other in the table's order
// The table holds every asset's hash, so the hash of the table stands for the whole bundle.

struct AssetToPack {
    std::string name, type, bytes;
};

// Sorts the assets itself, so that equal content gives equal files. The file appears at once and whole.
// Throws ContentError when two assets share name and type, or when the file can't be written.
ContentHash WriteBundle(const std::filesystem::path& file, std::vector<AssetToPack> assets);

void WriteWholeFile(const std::filesystem::path& file, std::string_view bytes);  // beside it first, then renamed
