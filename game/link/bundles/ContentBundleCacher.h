#pragma once

#include "game/link/bundles/ContentBundleDownloaderAbstract.h"

namespace ContentBundles {
// Fills the cache from which the bundle manager takes a host's bundles, and takes out what the host no longer has.
class ContentBundleCacher : public ContentBundleDownloaderAbstract {
protected:
    Routine Start() override;
    bool IsBundleOk(const DownloadTaskAbstract& task) override;

private:
    bool BundlesFitResources() const;
    Routine TakeInstalled();
};
}
