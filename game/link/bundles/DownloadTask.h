#pragma once

#include <memory>

#include "engine/web/FileDownload.h"
#include "game/link/bundles/Bundleinfo.h"

namespace ContentBundles {
// The download of one file, including its retries.
class DownloadTaskAbstract {
public:
    virtual ~DownloadTaskAbstract() = default;

    const std::string Uri;
    const long long Size;  // bytes; 0 or less if unknown
    const bool IsBundle;   // other files may be missing on the host
    int Tries = 0;
    float WaitForSeconds = 0;  // until the next try

    void Start();
    bool Update() { return m_request && !m_request->Done(); }  // true while it runs
    void End() { m_request.reset(); }
    const FileDownload& Request() const;  // valid from Start to End
    long long Downloaded() const { return m_request ? m_request->Received() : 0; }

protected:
    DownloadTaskAbstract(std::string uri, long long size, bool isBundle) : Uri(std::move(uri)), Size(size), IsBundle(isBundle) {}
    virtual std::unique_ptr<FileDownload> CreateRequest() = 0;

private:
    std::unique_ptr<FileDownload> m_request;
};

// Downloads into a file that the caller names. Spare, like its only user, ContentBundleDownloader.
class DownloadFileTask : public DownloadTaskAbstract {
public:
    DownloadFileTask(std::string uri, std::filesystem::path fileName, long long size, bool isBundle);
    DownloadFileTask(const Bundleinfo& bundle, std::filesystem::path fileName);

    const std::filesystem::path FileName;

private:
    std::unique_ptr<FileDownload> CreateRequest() override { return std::make_unique<FileDownload>(Uri, FileName, check); }

    FileDownload::Check check;
};

// Downloads into the bundle cache.
class CacheBundleTask : public DownloadTaskAbstract {
public:
    explicit CacheBundleTask(const Bundleinfo& bundle) : DownloadTaskAbstract(bundle.pathOrUri, bundle.size, true), Bundle(bundle) {}

    const Bundleinfo Bundle;

private:
    std::unique_ptr<FileDownload> CreateRequest() override;
};
}
