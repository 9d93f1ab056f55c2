#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/ContentHash.h"
#include "engine/web/FileDownload.h"

// Bundles from the web, cached on the device by address and hash. Only the path of the address counts, so nothing is downloaded again when
// the host moves. The hash vouches for the content.
namespace BundleCache {
std::filesystem::path Folder();
std::filesystem::path File(const std::string& address, ContentHash hash);  // where that version is stored, once it has been downloaded
bool Has(const std::string& address, ContentHash hash);

// Resumes an earlier download of the same bundle that was interrupted.
std::unique_ptr<FileDownload> Fetch(const std::string& address, ContentHash hash);
FileDownload::Check IsBundle(ContentHash hash);  // accepts only this very bundle, undamaged to its last byte

// Copies the bundle from another file on this device, if that has this hash. Blocks until it is done.
void Take(const std::filesystem::path& file, const std::string& address, ContentHash hash);

// Deletes all other files, except for unfinished downloads of these.
void KeepOnly(const std::vector<std::filesystem::path>& files);
inline void Clear() {
    KeepOnly({});
}

// Spare: nothing calls these.
long long SpaceOccupied();  // bytes
}
