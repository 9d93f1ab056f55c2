#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/bundles/DownloadTask.h"

namespace ContentBundles {
// Downloads the bundles at the manager's base address before they are needed. Failed downloads are retried every second for as long as
// the component lives.
class ContentBundleDownloaderAbstract : public Component {
public:
    int m_maxConcurentDownloads = 3;

    bool IsDone() const { return m_isDone; }
    bool IsLoading() const { return m_isLoading; }                     // there was something to download
    bool HasFailed() const { return hasFailed; }                       // nothing can be downloaded, and the device has nothing usable
    int MostFailedTries() const { return mostFailedTries; }            // of the file that failed most often
    long long LoadingBytesFull() const { return m_loadingFullBytes; }  // of all files that were queued
    long long LoadingBytes() const { return m_progressBytes + m_currentProgressBytes; }  // received so far

    void WhenWoken() override;
    void BeforeFirstFrame() override { Run(Start()); }
    void EachFrame() override;

protected:
    using DownloadTask = std::unique_ptr<DownloadTaskAbstract>;
    using Sizes = std::map<std::string, long long>;  // of bundles, by name

    virtual Routine Start() = 0;  // queues what is missing, and ends with FinishSetUp
    virtual bool IsBundleOk(const DownloadTaskAbstract& task) = 0;
    virtual bool QueueMore() { return false; }  // called when everything in the queue has arrived; false if nothing follows

    Routine LoadRemoteManifest();
    std::string RemoteManifestUri(const std::string& ending = "") const;
    static Sizes ParseSizes(const std::string& json);  // empty if the text is no such list
    void Queue(DownloadTask task);
    void FinishSetUp(bool isUsable);  // `isUsable`: the device has all it needs if nothing is queued

    std::vector<Bundleinfo> m_remoteBundles;
    ContentHash remoteResources;  // of the application's own resources that the bundles were packed with
    bool m_isRemoteManifestLoaded = false;

private:
    Routine FetchList(std::string address, FileDownload::Check read, double pause, bool* isRead);
    static bool CanTryRedownload(const FileDownload& request);
    void ProcessFinishedOperation(DownloadTask task);
    void TaskLoadError(DownloadTask task);

    std::string m_baseRemoteUri;
    std::string cacheInvalidationRandomQueryString;  // keeps web caches from answering with an old manifest
    bool m_initDone = false, m_isLoading = false, m_isDone = false, hasFailed = false;
    int mostFailedTries = 0;
    long long m_loadingFullBytes = 0, m_progressBytes = 0, m_currentProgressBytes = 0;
    std::deque<DownloadTask> m_tasksQueue;
    std::vector<DownloadTask> m_workingTasks, m_waitingTasks;
};
}
