#pragma once

#include "game/link/bundles/ContentBundleDownloaderAbstract.h"

namespace ContentBundles {
// Spare: mirrors a host's bundles as files on the device, so that they can be used while the host is unreachable:
//     ContentBundleManager::SetSourceContentBundleAbsoluteDirectory(downloader->AssetsPath());
class ContentBundleDownloader : public ContentBundleDownloaderAbstract {
public:
    static constexpr const char* kAssets = "assets";
    const std::filesystem::path& AssetsPath() const { return m_assetsPath; }

    void WhenWoken() override;

protected:
    Routine Start() override;
    bool IsBundleOk(const DownloadTaskAbstract& task) override;
    bool QueueMore() override;

private:
    std::filesystem::path LocalManifestPath(const std::string& ending = "") const;
    void LoadLocalManifest();
    bool TakeLocalBundle(const std::string& name, ContentHash hash, long long listedSize);

    std::filesystem::path m_assetsPath, m_basePath;
    std::vector<Bundleinfo> m_localBundles;
    std::vector<std::string> listedNames;  // in the local manifest, whether usable or not
    bool m_isLocalAssetsGood = false;
    bool isManifestOutdated = false;
};
}
