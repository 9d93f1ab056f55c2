#pragma once

#include <filesystem>
#include <vector>

#include "engine/content/BundleWriter.h"
#include "tools/packer/Edition.h"

// Reads the files of a folder as assets: drawings become pictures, and all else stays as it is once its checker has passed it. With
// subfolders, an asset's name is its path below the folder. Throws ContentError with all mistakes, each on its own line.
enum class Subfolders { LeaveOut, Include };
std::vector<AssetToPack> FolderAssets(const std::filesystem::path& folder, Subfolders subfolders, const Edition& edition);
