#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/web/DownloadHandlerFile.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/bundles/ContentBundleCacher.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/startup/Loading.h"

using ContentBundles::ContentBundleManager;

namespace {
constexpr int triesForABundle = 4;

// How long a player waits for a host, in seconds with the game in the foreground: first for its lists, then for its bundles. The largest
// bundle takes minutes on a slow connection, so a host that keeps sending gets more time. Whatever has arrived is kept for the next start.
constexpr double patienceForLists = 10, patienceForBundles = 60;
constexpr double slowestConnection = 32 * 1024;  // bytes a second; below that, the installed bundles are the better choice

// Runs behind the splash screen's progress bar. Returns false if the host doesn't deliver everything that it lists.
Task<bool> FillCache() {
    const auto holder = SceneObject::Create("ContentBundleCacher");
    holder->KeepAcrossScenes();
    const auto cacher = holder->Add<ContentBundles::ContentBundleCacher>();

    BravikSplashScreen::IsBundlesLoaded = false;
    const double start = Now::time;
    const auto sentSoFar = [before = DownloadHandlerFile::ReceivedByAll()] {
        return double(DownloadHandlerFile::ReceivedByAll() - before);
    };
    while (!cacher->IsDone() && !cacher->HasFailed() && cacher->MostFailedTries() < triesForABundle &&
           Now::time - start < (cacher->IsLoading() ? patienceForBundles + sentSoFar() / slowestConnection : patienceForLists)) {
        BravikSplashScreen::LoadedBundlesFullSizeInBytes = cacher->LoadingBytesFull();
        BravikSplashScreen::LoadedBundlesDownloadedSizeInBytes = cacher->LoadingBytes();
        co_await NextFrame;
    }
    BravikSplashScreen::IsBundlesLoaded = true;  // loaded or given up: either way the progress bar is finished

    if (cacher->IsDone())  // IsLoading() still says whether there was anything to fetch
        Log::Info(cacher->IsLoading() ? "Downloaded " + std::to_string(cacher->LoadingBytes()) + " bytes of bundles"
                                      : "All bundles are in the cache");
    holder->Destroy();  // at the end of the frame
    co_return cacher->IsDone();
}
}

void Loading::InitializeSourceURL(const std::string& address) {
    ContentBundleManager::SetSourceContentBundleURL(address);
    Log::Info("Assets Bundles URL: " + ContentBundleManager::BaseDownloadingURL);
}

// All bundles come from one place: from the host in the settings if it has them all, otherwise from the installed package.
Task<bool> Loading::InitializeBundles() {
    ContentBundleManager::logMode = ContentBundleManager::LogMode::JustErrors;
    if (const std::string host = ServerSettings::Current().bundleHost; !host.empty()) {
        InitializeSourceURL(host);
        if (co_await FillCache() && co_await ContentBundleManager::Initialize()) co_return true;
        Log::Warning("Can't download game assets. The installed ones are used.");
    }
    InitializeSourceURL(Device::ContentFolder());
    co_return co_await ContentBundleManager::Initialize();
}
