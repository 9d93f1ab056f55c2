#include "game/link/bundles/ContentBundleCacher.h"

#include "engine/data/SceneClass.h"
#include "engine/web/BundleCache.h"

using namespace ContentBundles;

SCENE_CLASS(ContentBundleCacher, ContentBundleDownloaderAbstract)

Routine ContentBundleCacher::Start() {
    co_await LoadRemoteManifest();

    std::vector<std::filesystem::path> current;
    for (const Bundleinfo& bundle : m_remoteBundles) {
        current.push_back(BundleCache::File(bundle.pathOrUri, bundle.hash));
        if (!BundleCache::Has(bundle.pathOrUri, bundle.hash)) Queue(std::make_unique<CacheBundleTask>(bundle));
    }
    if (m_isRemoteManifestLoaded) BundleCache::KeepOnly(current);
    FinishSetUp(m_isRemoteManifestLoaded);
}

bool ContentBundleCacher::IsBundleOk(const DownloadTaskAbstract& task) {
    const Bundleinfo& bundle = static_cast<const CacheBundleTask&>(task).Bundle;
    return BundleCache::Has(bundle.pathOrUri, bundle.hash);
}
