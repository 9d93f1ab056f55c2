#include "engine/web/BundleCache.h"

#include <algorithm>

#include "engine/content/ContentBundle.h"
#include "engine/device/Device.h"
#include "engine/web/DownloadHandlerFile.h"

namespace fs = std::filesystem;

static std::vector<fs::path> AllFiles() {
    std::error_code noFolder;
    return {fs::directory_iterator(BundleCache::Folder(), noFolder), fs::directory_iterator()};
}

static fs::path PartOf(const fs::path& file) {
    return file.string() + ".part";
}

fs::path BundleCache::Folder() {
    return Device::DataFolder() / "bundles";
}

fs::path BundleCache::File(const std::string& address, ContentHash hash) {
    const size_t host = address.find("://"), path = host == address.npos ? 0 : std::min(address.find('/', host + 3), address.size());
    return Folder() / (ContentHash::Of(address.substr(path)).Text() + "-" + hash.Text());
}

bool BundleCache::Has(const std::string& address, ContentHash hash) {
    std::error_code unreadable;
    return fs::is_regular_file(File(address, hash), unreadable);
}

std::unique_ptr<FileDownload> BundleCache::Fetch(const std::string& address, ContentHash hash) {
    return std::make_unique<FileDownload>(address, File(address, hash), IsBundle(hash), PartOf(File(address, hash)));
}

FileDownload::Check BundleCache::IsBundle(ContentHash hash) {
    return [hash](const fs::path& file) {
        const auto bundle = ContentBundle::Open(file);
        if (bundle->Hash() != hash) throw ContentError("its hash is " + bundle->Hash().Text() + ", not " + hash.Text());
        bundle->Verify();
    };
}

void BundleCache::Take(const fs::path& file, const std::string& address, ContentHash hash) try {
    if (ContentBundle::Open(file)->Hash() != hash) return;
    const fs::path target = File(address, hash), unfinished = target.string() + ".new";
    fs::create_directories(target.parent_path());
    if (!DownloadHandlerFile::HasRoom(target.parent_path(), static_cast<long long>(fs::file_size(file)))) return;
    fs::copy_file(file, unfinished, fs::copy_options::overwrite_existing);
    IsBundle(hash)(unfinished);
    fs::rename(unfinished, target);
} catch (const std::exception&) {
    // If the file is missing or damaged, or there is no room for a copy, the bundle is downloaded instead.
}

void BundleCache::KeepOnly(const std::vector<fs::path>& files) {
    std::error_code stays;
    for (const fs::path& file : AllFiles())
        if (std::ranges::none_of(files, [&](const fs::path& kept) { return file == kept || file == PartOf(kept); }))
            fs::remove(file, stays);
}

long long BundleCache::SpaceOccupied() {
    long long bytes = 0;
    for (const fs::path& file : AllFiles()) {
        std::error_code gone;
        if (const auto size = fs::file_size(file, gone); !gone) bytes += static_cast<long long>(size);
    }
    return bytes;
}
