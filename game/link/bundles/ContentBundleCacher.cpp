#include "game/link/bundles/ContentBundleCacher.h"

#include "engine/base/BackgroundWork.h"
#include "engine/content/ContentError.h"
#include "engine/content/ContentManifest.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/web/BundleCache.h"
#include "game/link/bundles/BundleUtility.h"

using namespace ContentBundles;

SCENE_CLASS(ContentBundleCacher, ContentBundleDownloaderAbstract)

Routine ContentBundleCacher::Start() {
    co_await LoadRemoteManifest();
    if (m_isRemoteManifestLoaded && !BundlesFitResources()) {
        Log::Warning("The host's bundles belong to another version of the game");
        co_return FinishSetUp(/*isUsable=*/false);
    }
    co_await TakeInstalled();

    std::vector<std::filesystem::path> current;
    for (const Bundleinfo& bundle : m_remoteBundles) {
        current.push_back(BundleCache::File(bundle.pathOrUri, bundle.hash));
        if (!BundleCache::Has(bundle.pathOrUri, bundle.hash)) Queue(std::make_unique<CacheBundleTask>(bundle));
    }
    if (m_isRemoteManifestLoaded) BundleCache::KeepOnly(current);
    FinishSetUp(/*isUsable=*/m_isRemoteManifestLoaded);
}

// A manifest names the resources that its bundles were packed with. Another version's scenes may need places that the installed resources
// lack. If nothing is installed, there is nothing to compare.
bool ContentBundleCacher::BundlesFitResources() const try {
    // The manifest has the same name as its folder.
    const auto installed = Device::ContentFolder() / Utility::GetPlatformName() / Utility::GetPlatformName();
    return ContentManifest::Read(installed).resources == remoteResources;
} catch (const ContentError&) {
    return true;
}

// Bundles that were installed with the game needn't be downloaded if their hash is the same.
Routine ContentBundleCacher::TakeInstalled() {
    auto missing = m_remoteBundles;
    std::erase_if(missing, [](const Bundleinfo& bundle) { return BundleCache::Has(bundle.pathOrUri, bundle.hash); });
    const BackgroundWork<void> copying([missing, installed = Device::ContentFolder() / Utility::GetPlatformName()](auto&) {
        for (const Bundleinfo& bundle : missing) BundleCache::Take(installed / bundle.bundleName, bundle.pathOrUri, bundle.hash);
    });
    while (!copying.Done()) co_await NextFrame;
}

bool ContentBundleCacher::IsBundleOk(const DownloadTaskAbstract& task) {
    const Bundleinfo& bundle = static_cast<const CacheBundleTask&>(task).Bundle;
    return BundleCache::Has(bundle.pathOrUri, bundle.hash);
}
