/*
 * Creates the requests behind the download tasks: Start makes a new one through CreateRequest,
 * which each subclass directs to a named file or to the bundle cache.
 */
#include "game/link/bundles/DownloadTask.h"

#include <cassert>

#include "engine/content/ContentBundle.h"
#include "engine/web/BundleCache.h"

namespace ContentBundles {
// A retry calls this again and replaces the former request, so Downloaded then counts from the new
// one.
void DownloadTaskAbstract::Start() {
    m_request = CreateRequest();
    ++Tries;
}

const FileDownload& DownloadTaskAbstract::Request() const {
    assert(m_request);
    return *m_request;
}

DownloadFileTask::DownloadFileTask(std::string uri, std::filesystem::path fileName, long long size, bool isBundle)
    : DownloadTaskAbstract(std::move(uri), size, isBundle), FileName(std::move(fileName)) {
    // The bundle's hash isn't known here, so the file is only checked for damage.
    if (isBundle) check = [](const std::filesystem::path& file) { ContentBundle::Open(file)->Verify(); };
}

// Here the hash is known, so the check is made from it.
DownloadFileTask::DownloadFileTask(const Bundleinfo& bundle, std::filesystem::path fileName)
    : DownloadTaskAbstract(bundle.pathOrUri, bundle.size, true), FileName(std::move(fileName)), check(BundleCache::IsBundle(bundle.hash)) {}

std::unique_ptr<FileDownload> CacheBundleTask::CreateRequest() {
    return BundleCache::Fetch(Uri, Bundle.hash);
}
}
