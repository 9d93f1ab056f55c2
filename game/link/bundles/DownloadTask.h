#pragma once

#include <memory>

#include "engine/web/FileDownload.h"
#include "game/link/bundles/Bundleinfo.h"

namespace ContentBundles {
// One file to be fetched, through all its tries.
class DownloadTaskAbstract {
public:
    virtual ~DownloadTaskAbstract() = default;

    const std::string Uri;
    const long long Size;  // bytes; 0 or less when unknown
    const bool IsBundle;   // what isn't may be missing on the host
    int Tries = 0;
    float WaitForSeconds = 0;  // until the next try

    void Start();
    bool Update() { return m_request && !m_request->Done(); }  // true while it runs
    void End() { m_request.reset(); }
    const FileDownload& Request() const;  // from Start to End
    long long Downloaded() const { return m_request ? m_request->Received() : 0; }

protected:
    DownloadTaskAbstract(std::string uri, long long size, bool isBundle) : Uri(std::move(uri)), Size(size), IsBundle(isBundle) {}
    virtual std::unique_ptr<FileDownload> CreateRequest() = 0;

private:
    std::unique_ptr<FileDownload> m_request;
};

// Into a file that its maker names.
class DownloadFileTask : public DownloadTaskAbstract {
public:
    DownloadFileTask(std::string uri, std::filesystem::path fileName, long long size, bool isBundle);
    DownloadFileTask(const Bundleinfo& bundle, std::filesystem::path fileName);

    const std::filesystem::path FileName;

private:
    std::unique_ptr<FileDownload> CreateRequest() override { return std::make_unique<FileDownload>(Uri, FileName, check); }

    FileDownload::Check check;
};

// Into the cache of bundles.
class CacheBundleTask : public DownloadTaskAbstract {
public:
    explicit CacheBundleTask(const Bundleinfo& bundle) : DownloadTaskAbstract(bundle.pathOrUri, bundle.size, true), Bundle(bundle) {}

    const Bundleinfo Bundle;

private:
    std::unique_ptr<FileDownload> CreateRequest() override;
};
}
