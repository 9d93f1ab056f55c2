#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/ContentHash.h"
#include "engine/web/FileDownload.h"

// Bundles from the web, kept on the device by address and hash. Of the address only the path counts: the hash vouches for the
// content, so a host that moves costs nobody a download.
namespace BundleCache {
std::filesystem::path Folder();
std::filesystem::path File(const std::string& address, ContentHash hash);  // where that version lies, once it is fetched
bool Has(const std::string& address, ContentHash hash);

// Goes on where an earlier download of the same bundle was broken off.
std::unique_ptr<FileDownload> Fetch(const std::string& address, ContentHash hash);
FileDownload::Check IsBundle(ContentHash hash);  // passes only that very bundle, undamaged to its last byte

// Copies the bundle from another file of this device, if that has this hash. Blocks meanwhile.
void Take(const std::filesystem::path& file, const std::string& address, ContentHash hash);

// Deletes all others. What has come of an unfinished download of these stays, too.
void KeepOnly(const std::vector<std::filesystem::path>& files);
inline void Clear() {
    KeepOnly({});
}

// Spare: nothing calls these.
long long SpaceOccupied();  // bytes
}
