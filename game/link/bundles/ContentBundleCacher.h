#pragma once

#include "game/link/bundles/ContentBundleDownloaderAbstract.h"

namespace ContentBundles {
// Fills the cache that the bundle manager uses for a host's bundles, and removes what the host no longer has. Exists only while
// the game starts, and only if the settings name a host for bundles.
class ContentBundleCacher : public ContentBundleDownloaderAbstract {
protected:
    Routine Start() override;
    bool IsBundleOk(const DownloadTaskAbstract& task) override;

private:
    bool BundlesFitResources() const;
    Routine TakeInstalled();
};
}
