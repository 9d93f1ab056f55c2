#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/link/bundles/ContentBundleLoadOperation.h"
#include "game/link/bundles/LoadedContentBundle.h"

struct ContentManifest;

namespace ContentBundles {
// Loads scenes, vehicles, texts and all else that is packed into bundles, together with what they need. A bundle may be named by
// the beginning of its name. What can't be loaded is logged and comes as none. Each `...Operation` is a Task that gives the result.
//     auto vehicle = co_await ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), "01_DV_battle");
class ContentBundleManager {
public:
    enum class LogMode { All, JustErrors };
    static inline LogMode logMode = LogMode::All;

    // ---- Where bundles come from: a folder, or a host on the web, whose bundles are kept in the device's cache
    static std::string BaseDownloadingURL;                              // ends in the platform's folder and "/"
    static void SetSourceContentBundleURL(const std::string& address);  // above the platform's folder

    // Each may name another base address for a bundle; the first that does wins.
    static std::vector<std::function<std::optional<std::string>(const std::string& bundleName)>> overrideBaseDownloadingURL;
    static std::vector<std::string> ActiveVariants;  // "hd" for "vehicles.hd"; the best first

    // ---- The list of bundles. Nothing can be loaded before that operation ends
    static ContentBundleLoadManifestOperation Initialize();
    static ContentBundleLoadManifestOperation Initialize(std::string manifestBundleName);
    static std::shared_ptr<const ContentManifest> ContentBundleManifestObject;

    // ---- Loading
    static ContentBundleLoadAssetOperation<Ref<SceneObject>> LoadTemplateAsync(std::string bundleName, std::string assetName);
    static ContentBundleLoadAssetOperation<std::optional<std::string>> LoadTextAsync(std::string bundleName, std::string assetName);
    template <class T>
    static ContentBundleLoadAssetOperation<Shared<T>> LoadAssetAsync(std::string bundleName, std::string assetName);
    template <class T>  // T tells the ending of its files: static constexpr const char* assetType = "json";
    static ContentBundleLoadAllAssetsOperation<Shared<T>> LoadAllAssetsAsync(std::string bundleName);

    // From this edition's folder: "patterns" means "drovane/patterns".
    template <class T>
    static ContentBundleLoadAssetOperation<Shared<T>> LoadGameAssetAsync(std::string bundleName, std::string assetName);
    template <class T>
    static ContentBundleLoadAllAssetsOperation<Shared<T>> LoadAllGameAssetsAsync(std::string bundleName);

    // Replaces the scene, or adds to it. False also when nothing of it can be built.
    static ContentBundleLoadLevelOperation LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive = false);

    // Opens a bundle and all that it needs, in a later frame. The bundle's full name; empty when it can't be had.
    static Task<std::string> LoadContentBundle(std::string bundleName);

    // ---- What is loaded, by full names
    static bool IsContentBundleDownloaded(const std::string& bundleName);
    // None until all that it needs is there too; `error` tells when it never will be.
    static Shared<LoadedContentBundle> GetLoadedContentBundle(const std::string& bundleName, std::string& error);
    static std::string RemapVariantName(const std::string& bundleName);

    // Spare: nothing calls these.
    static void SetSourceContentBundleAbsoluteDirectory(const std::filesystem::path& path);  // above the platform's folder
    // A relative path leads from the installed content to the bundles themselves; an absolute one is taken as above.
    static void SetSourceContentBundleDirectory(const std::filesystem::path& path);
    static void SetDevelopmentContentBundleServer();                 // the address in the resource "ContentBundleServerURL.txt"
    static Task<> CachingBundles();                                  // loads all bundles that the cache lacks, in all their variants
    static void UnloadContentBundle(const std::string& bundleName);  // once for each load; what was taken from it stays

private:
    static Task<std::string> OpenFor(std::string what, std::string bundleName);  // LoadContentBundle, with `what` in the log
    static std::string GameBundle(const std::string& bundleName);
};

template <class T>
ContentBundleLoadAssetOperation<Shared<T>> ContentBundleManager::LoadAssetAsync(std::string bundleName, std::string assetName) {
    const std::string bundle = co_await OpenFor(assetName, bundleName);
    if (bundle.empty()) co_return Shared<T>();
    co_return Shared<T>::Load(bundle + ":" + assetName);
}

template <class T>
ContentBundleLoadAssetOperation<Shared<T>> ContentBundleManager::LoadGameAssetAsync(std::string bundleName, std::string assetName) {
    return LoadAssetAsync<T>(GameBundle(bundleName), std::move(assetName));
}

template <class T>
ContentBundleLoadAllAssetsOperation<Shared<T>> ContentBundleManager::LoadAllAssetsAsync(std::string bundleName) {
    const std::string bundle = co_await OpenFor("all assets of type " + TypeName(typeid(T)), bundleName);
    std::vector<Shared<T>> assets;
    for (const std::string& name : Assets::Names(bundle, T::assetType))
        if (auto asset = Shared<T>::Load(bundle + ":" + name)) assets.push_back(std::move(asset));
    co_return assets;
}

template <class T>
ContentBundleLoadAllAssetsOperation<Shared<T>> ContentBundleManager::LoadAllGameAssetsAsync(std::string bundleName) {
    return LoadAllAssetsAsync<T>(GameBundle(bundleName));
}
}
