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
// Loads scenes, vehicles, texts and everything else that is packed into bundles, together with what they need. The beginning of a bundle's
// name is enough to name it. Failures are logged and return none. Each `...Operation` is a Task with the result.
//     auto vehicle = co_await ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), "01_DV_battle");
class ContentBundleManager {
public:
    enum class LogMode { All, JustErrors };
    static inline LogMode logMode = LogMode::All;

    // ---- Where bundles come from: a folder, or a host on the web, whose bundles are kept in the device's cache
    static std::string BaseDownloadingURL;                              // ends with the platform's folder and "/"
    static void SetSourceContentBundleURL(const std::string& address);  // the address above the platform's folder

    // The game leaves these two lists empty. The functions may return another base address for a bundle; the first one that does so wins.
    static std::vector<std::function<std::optional<std::string>(const std::string& bundleName)>> overrideBaseDownloadingURL;
    static std::vector<std::string> ActiveVariants;  // "hd" for "vehicles.hd"; the best first

    // ---- The list of bundles. Nothing can be loaded before Initialize has finished
    static ContentBundleLoadManifestOperation Initialize();
    static ContentBundleLoadManifestOperation Initialize(std::string manifestBundleName);
    static std::shared_ptr<const ContentManifest> ContentBundleManifestObject;

    // ---- Loading
    static ContentBundleLoadAssetOperation<Ref<SceneObject>> LoadTemplateAsync(std::string bundleName, std::string assetName);
    static ContentBundleLoadAssetOperation<std::optional<std::string>> LoadTextAsync(std::string bundleName, std::string assetName);
    template <class T>
    static ContentBundleLoadAssetOperation<Shared<T>> LoadAssetAsync(std::string bundleName, std::string assetName);
    template <class T>  // T names the type of its files: static constexpr const char* assetType = "json";
    static ContentBundleLoadAllAssetsOperation<Shared<T>> LoadAllAssetsAsync(std::string bundleName);

    // From this edition's folder: "patterns" means "drovane/patterns".
    template <class T>
    static ContentBundleLoadAssetOperation<Shared<T>> LoadGameAssetAsync(std::string bundleName, std::string assetName);
    template <class T>
    static ContentBundleLoadAllAssetsOperation<Shared<T>> LoadAllGameAssetsAsync(std::string bundleName);

    // Replaces the current scene with the level, or adds the level to it. Also false if nothing of the level can be built.
    static ContentBundleLoadLevelOperation LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive = false);

    // Opens a bundle and everything it needs, in a later frame. Returns the bundle's full name, which is empty if that fails.
    static Task<std::string> LoadContentBundle(std::string bundleName);

    // ---- What is loaded, by full names
    static bool IsContentBundleDownloaded(const std::string& bundleName);  // it is open; being in the cache isn't enough
    // None until everything it needs is loaded, too. `error` is set if that will never happen.
    static Shared<LoadedContentBundle> GetLoadedContentBundle(const std::string& bundleName, std::string& error);
    static std::string RemapVariantName(const std::string& bundleName);  // "vehicles" becomes "vehicles.hd" if that variant is active

    // Spare: nothing calls these.
    static void SetSourceContentBundleAbsoluteDirectory(const std::filesystem::path& path);  // the folder above the platform's
    // A relative path leads from the installed content to the bundles themselves. An absolute one works as above.
    static void SetSourceContentBundleDirectory(const std::filesystem::path& path);
    static void SetDevelopmentContentBundleServer();                 // the address in the resource "ContentBundleServerURL.txt"
    static Task<> CachingBundles();                                  // loads all bundles that the cache lacks, in all their variants
    static void UnloadContentBundle(const std::string& bundleName);  // call it once for each load; assets taken from the bundle stay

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

namespace HelpTools {
std::string GameBundle(const std::string& bundle);  // of this edition: "drovane/minimap"
}
