#include "game/spare/ContentBundleDownloader.h"

#include <algorithm>

#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/bundles/BundleUtility.h"

using namespace ContentBundles;
namespace fs = std::filesystem;

SCENE_CLASS(ContentBundleDownloader, ContentBundleDownloaderAbstract)

namespace {
std::optional<ContentHash> HashOfBundle(const fs::path& file) try {
    return ContentBundle::Open(file)->Hash();
} catch (const ContentError&) {
    return {};
}

void Remove(const fs::path& file) {
    std::error_code ignored;
    fs::remove(file, ignored);
}
}

void ContentBundleDownloader::WhenWoken() {
    ContentBundleDownloaderAbstract::WhenWoken();
    m_assetsPath = Device::DataFolder() / kAssets;
    m_basePath = m_assetsPath / Utility::GetPlatformName();
    std::error_code ignored;
    fs::create_directories(m_basePath, ignored);
}

fs::path ContentBundleDownloader::LocalManifestPath(const std::string& ending) const {
    return m_basePath / (Utility::GetPlatformName() + ending);
}

Routine ContentBundleDownloader::Start() {
    LoadLocalManifest();
    co_await LoadRemoteManifest();

    // 1. Remove what the host no longer has.
    for (const std::string& name : listedNames) {
        if (!m_isRemoteManifestLoaded || std::ranges::count(m_remoteBundles, name, &Bundleinfo::bundleName) > 0) continue;
        Remove(m_basePath / name);
        isManifestOutdated = true;
    }

    // 2. Download what is new or has changed.
    for (const Bundleinfo& remote : m_remoteBundles) {
        const auto isSame = [&](const Bundleinfo& local) { return local.hash == remote.hash && local.bundleName == remote.bundleName; };
        if (std::ranges::any_of(m_localBundles, isSame)) continue;
        Queue(std::make_unique<DownloadFileTask>(remote, m_basePath / remote.bundleName));
        isManifestOutdated = true;
    }
    FinishSetUp(/*isUsable=*/m_isLocalAssetsGood);
    if (HasFailed()) MessageBox::Show(MessageBox::Type::Critical, "Can't download game assets.");  // its answer ends the game
}

// The manifest is downloaded last, so that it never lists files that an interrupted download has missed. The old list of sizes is removed
// first, because the host may have no new one.
bool ContentBundleDownloader::QueueMore() {
    if (!std::exchange(isManifestOutdated, false)) return false;
    Remove(LocalManifestPath(".json"));
    constexpr long long unknownSize = -1;
    // The manifest is itself a bundle.
    Queue(std::make_unique<DownloadFileTask>(RemoteManifestUri(), LocalManifestPath(), unknownSize, /*isBundle=*/true));
    Queue(std::make_unique<DownloadFileTask>(RemoteManifestUri(".json"), LocalManifestPath(".json"), unknownSize, /*isBundle=*/false));
    return true;
}

bool ContentBundleDownloader::IsBundleOk(const DownloadTaskAbstract& task) {
    return HashOfBundle(static_cast<const DownloadFileTask&>(task).FileName).has_value();
}

void ContentBundleDownloader::LoadLocalManifest() {
    ContentManifest manifest;
    try {
        manifest = ContentManifest::Read(LocalManifestPath());
    } catch (const ContentError&) {
        return;  // as on the first start
    }
    const auto sizeList = Files::Read(LocalManifestPath(".json"));
    if (!sizeList) Log::Warning("JSON manifest does not exist. Skipping bundles size checking.");
    Sizes sizes = ParseSizes(sizeList.value_or(""));

    m_isLocalAssetsGood = true;
    for (const auto& [name, hash, needs] : manifest.bundles) {
        listedNames.push_back(name);
        if (!TakeLocalBundle(name, hash, sizes[name])) m_isLocalAssetsGood = false;
    }
}

bool ContentBundleDownloader::TakeLocalBundle(const std::string& name, ContentHash hash, long long listedSize) {
    const auto refuse = [](const std::string& why) {
        Log::Warning(why);
        return false;
    };
    const fs::path file = m_basePath / name;
    std::error_code ignored;
    if (!fs::is_regular_file(file, ignored)) return refuse(Format("Local bundle does not exist: '{0}'", name));

    const Bundleinfo bundle = Bundleinfo::FromLocalPath(name, file, hash);
    if (listedSize > 0 && listedSize != bundle.size)
        return refuse(Format("Loaded bundle size not equal required in JSON manifest: '{0}' ({1}), requred size: {2}", name, bundle.size,
                             listedSize));
    if (HashOfBundle(file) != hash) return refuse(Format("Test load local bundle failed! '{0}'", name));
    m_localBundles.push_back(bundle);
    return true;
}
