/*
 * Fetches the host's manifest and file sizes, then works through a queue of downloads with a
 * limited number running at once. A subclass's Start loads the manifest, queues what is missing
 * and calls FinishSetUp; until then EachFrame does nothing. A task moves from the queue to the
 * working list and, if it fails, through the waiting list back to the queue. Bytes of finished and
 * of running tasks are counted apart, because the running part is summed anew in each working
 * frame.
 */
#include "game/link/bundles/ContentBundleDownloaderAbstract.h"

#include <climits>
#include <cstdio>

#include "engine/content/ContentManifest.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/bundles/BundleUtility.h"
#include "game/link/bundles/ContentBundleManager.h"

using ContentBundles::ContentBundleDownloaderAbstract;

SCENE_CLASS(ContentBundleDownloaderAbstract, Component, m_maxConcurentDownloads)

namespace {
constexpr float DELAY_BETWEEN_DOWNLOADS = 1;  // real seconds until a failed download is tried again
constexpr int attemptsForLists = 4;
constexpr long long largestSize = 1LL << 40;  // of a file, in bytes; if a host claimed more, the sum of all sizes could overflow
const std::string logPrefix = "[ContentBundleDownloader] ";
}

void ContentBundleDownloaderAbstract::WhenWoken() {
    m_baseRemoteUri = Utility::WithSlash(ContentBundleManager::BaseDownloadingURL);
    char query[16];
    // At most 2 characters, 8 hex digits and the terminator, so 11 of the 16 bytes. Drawn once on
    // waking, so the manifest and the size list share it.
    std::snprintf(query, sizeof query, "?=%X", MiscTools::RandomBelow(INT_MAX));
    cacheInvalidationRandomQueryString = query;
}

// ---- What the host has

std::string ContentBundleDownloaderAbstract::RemoteManifestUri(const std::string& ending) const {
    // With ".json" on Android this gives the base address, then "Android.json", then the query.
    return m_baseRemoteUri + Utility::GetPlatformName() + ending + cacheInvalidationRandomQueryString;
}

Routine ContentBundleDownloaderAbstract::LoadRemoteManifest() {
    // 1. The host's bundles. Reading fails if one of their names leads out of the folder.
    const auto manifest = std::make_shared<ContentManifest>();
    // The check shares ownership of the manifest, so its target exists for as long as a request
    // holds the check.
    const auto readManifest = [manifest](const std::filesystem::path& file) { *manifest = ContentManifest::Read(file); };
    co_await FetchList(RemoteManifestUri(), readManifest, DELAY_BETWEEN_DOWNLOADS, &m_isRemoteManifestLoaded);
    if (!m_isRemoteManifestLoaded) co_return;

    // 2. Their sizes. Without them, only the progress is unknown.
    const auto sizes = std::make_shared<Sizes>();
    const auto readSizes = [sizes](const std::filesystem::path& file) { *sizes = ParseSizes(Files::Read(file).value_or("")); };
    co_await FetchList(RemoteManifestUri(".json"), readSizes, /*pause=*/0, /*isRead=*/nullptr);

    remoteResources = manifest->resources;
    // A name that the size list lacks gets 0 here, which means unknown.
    for (const auto& [name, hash, needs] : manifest->bundles)
        m_remoteBundles.push_back(Bundleinfo::FromRemotePath(name, m_baseRemoteUri + name, hash, (*sizes)[name]));
}

Routine ContentBundleDownloaderAbstract::FetchList(std::string address, FileDownload::Check read, double pause, bool* isRead) {
    for (int attempt = 1;; ++attempt) {
        FileDownload request(address, "", read);
        while (!request.Done()) co_await NextFrame;

        if (isRead) *isRead = request.Error().empty();
        if (request.Error().empty()) co_return;
        // The file came but the check rejected it, so it isn't requested again.
        if (request.Arrived()) co_return Log::Error(logPrefix + address + " is not a valid content bundle.");
        // Attempts 1 to 3 may be followed by another, the fourth ends the loop. That makes three
        // pauses at most.
        if (attempt == attemptsForLists || !CanTryRedownload(request))
            co_return Log::Error(logPrefix + "Can't load " + address + ": " + request.Error());

        Log::Warning(logPrefix + "Error while loading " + address + ": " + request.Error());
        Log::Warning(logPrefix + "Try to redownload...");
        co_await RealSeconds(pause);
    }
}

// A host that refuses a request will refuse it again.
bool ContentBundleDownloaderAbstract::CanTryRedownload(const FileDownload& request) {
    // So 404 ends the attempts, while 503 allows another.
    return request.Status() < 400 || request.Status() >= 500;
}

ContentBundleDownloaderAbstract::Sizes ContentBundleDownloaderAbstract::ParseSizes(const std::string& json) {
    // Parsing without exceptions: broken text gives a value that is no object, and the sizes stay
    // empty.
    const Json list = Json::parse(json, nullptr, false);
    Sizes sizes;
    if (!list.is_object()) return sizes;
    // Entries without a "size" are skipped. A size of -5 becomes 0, and 2^50 becomes 2^40.
    for (const auto& [name, entry] : list.items())
        if (entry.contains("size")) sizes[name] = std::clamp(FromJson<long long>(entry["size"]).value_or(0), 0LL, largestSize);
    return sizes;
}

// ---- The queue

void ContentBundleDownloaderAbstract::Queue(DownloadTask task) {
    // A negative size counts as 0 here and again on arrival, so both sums treat a file alike.
    m_loadingFullBytes += std::max(task->Size, 0LL);
    m_tasksQueue.push_back(std::move(task));
}

void ContentBundleDownloaderAbstract::FinishSetUp(bool isUsable) {
    // `isUsable` matters only if nothing is queued and QueueMore adds nothing: it then decides
    // between done and failed. A failure leaves m_initDone false, so EachFrame stays idle.
    m_isLoading = !m_tasksQueue.empty() || QueueMore();
    hasFailed = !m_isLoading && !isUsable;
    m_initDone = !hasFailed;
    m_isDone = m_initDone && !m_isLoading;
}

void ContentBundleDownloaderAbstract::EachFrame() {
    if (!m_initDone || m_isDone) return;

    // 1. Tasks that have waited long enough are queued again.
    for (DownloadTask& task : m_waitingTasks)
        if ((task->WaitForSeconds -= Now::realFrameTime) <= 0) m_tasksQueue.push_back(std::move(task));
    // Moving a task out leaves a null pointer, so this removes just the tasks that were queued
    // again.
    std::erase(m_waitingTasks, nullptr);

    // 2. The first tasks in the queue take the free slots.
    for (; !m_tasksQueue.empty() && std::ssize(m_workingTasks) < m_maxConcurentDownloads; m_tasksQueue.pop_front()) {
        m_tasksQueue.front()->Start();
        m_workingTasks.push_back(std::move(m_tasksQueue.front()));
    }

    // 3. Update the running tasks and the progress.
    m_currentProgressBytes = 0;
    // A finished task may be added to m_waitingTasks but not to the list being walked here, so the
    // loop stays valid.
    for (DownloadTask& task : m_workingTasks) {
        if (!task->Update())
            ProcessFinishedOperation(std::move(task));
        else if (task->Size > 0)
            m_currentProgressBytes += std::min(task->Downloaded(), task->Size);
    }
    std::erase(m_workingTasks, nullptr);

    // The order matters: QueueMore is asked only once all three lists are empty, and if it returns
    // true the work goes on.
    m_isDone = m_tasksQueue.empty() && m_workingTasks.empty() && m_waitingTasks.empty() && !QueueMore();
}

void ContentBundleDownloaderAbstract::ProcessFinishedOperation(DownloadTask task) {
    const FileDownload& request = task->Request();
    const bool hasArrived = request.Error().empty(), isRefused = request.Status() >= 400;
    // Files that aren't bundles may be missing on the host.
    const bool isDone = task->IsBundle ? hasArrived && IsBundleOk(*task) : hasArrived || isRefused;
    // A 404 therefore settles a file that isn't a bundle, but sends a bundle into another round.
    if (!isDone) return TaskLoadError(std::move(task));
    // Refused files count in full too, so that LoadingBytes can reach LoadingBytesFull.
    m_progressBytes += std::max(task->Size, 0LL);
}

void ContentBundleDownloaderAbstract::TaskLoadError(DownloadTask task) {
    // Only the first try is logged, or endless retries would fill the log.
    if (task->Tries == 1) Log::Warning(logPrefix + "Error while loading " + task->Uri + ": " + task->Request().Error());
    mostFailedTries = std::max(mostFailedTries, task->Tries);
    // EachFrame counts this down in real time, then puts the task at the back of the queue, behind
    // files still waiting for their turn.
    task->WaitForSeconds = DELAY_BETWEEN_DOWNLOADS;
    task->End();
    m_waitingTasks.push_back(std::move(task));
}
