#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

namespace ContentBundles {
// Loads scenes, vehicles, texts and all else that is packed into bundles, together with what they need. A bundle may be named by
// the beginning of its name. What can't be loaded is logged and comes as none.
//     auto vehicle = co_await ContentBundleManager::LoadTemplateAsync("vehicles", "01_DV_battle");
class ContentBundleManager {
public:
    // Where the packed content lies, with a folder of bundles for each platform; then the list of them. Nothing can be loaded
    // before that task ends.
    static void SetSourceContentBundleDirectory(const std::filesystem::path& path);
    static Task<bool> Initialize();

    static Task<Ref<SceneObject>> LoadTemplateAsync(std::string bundleName, std::string assetName);
    static Task<std::optional<std::string>> LoadTextAsync(std::string bundleName, std::string assetName);
    template <class T>
    static Task<Shared<T>> LoadAssetAsync(std::string bundleName, std::string assetName);

    // From this edition's folder: "patterns" means "drovane/patterns".
    template <class T>
    static Task<Shared<T>> LoadGameAssetAsync(std::string bundleName, std::string assetName);
    template <class T>  // T tells the ending of its files: static constexpr const char* assetType = "json";
    static Task<std::vector<Shared<T>>> LoadAllGameAssetsAsync(std::string bundleName);

    // Replaces the scene, or adds to it.
    static Task<bool> LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive = false);

    static bool IsContentBundleDownloaded(const std::string& bundleName);
    static void UnloadContentBundle(const std::string& bundleName);  // once for each load; what was taken from it stays

    // Opens a bundle and all that it needs, in a later frame. The bundle's full name; empty when it can't be had.
    static Task<std::string> LoadContentBundle(std::string bundleName);

private:
    static std::string GameBundle(const std::string& bundleName);
    static std::vector<std::string> AssetNames(const std::string& bundle, const char* type);
};

template <class T>
Task<Shared<T>> ContentBundleManager::LoadAssetAsync(std::string bundleName, std::string assetName) {
    const std::string bundle = co_await LoadContentBundle(bundleName);
    if (bundle.empty()) co_return Shared<T>();
    co_return Shared<T>::Load(bundle + ":" + assetName);
}

template <class T>
Task<Shared<T>> ContentBundleManager::LoadGameAssetAsync(std::string bundleName, std::string assetName) {
    return LoadAssetAsync<T>(GameBundle(bundleName), std::move(assetName));
}

template <class T>
Task<std::vector<Shared<T>>> ContentBundleManager::LoadAllGameAssetsAsync(std::string bundleName) {
    const std::string bundle = co_await LoadContentBundle(GameBundle(bundleName));
    std::vector<Shared<T>> assets;
    for (const std::string& name : AssetNames(bundle, T::assetType))
        if (auto asset = Shared<T>::Load(bundle + ":" + name)) assets.push_back(std::move(asset));
    co_return assets;
}
}
