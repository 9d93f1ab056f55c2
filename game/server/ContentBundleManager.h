#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

namespace ContentBundles {
// Loads scenes, vehicles, texts and all else that is packed into bundles, together with what they need. A bundle may be named by
// the beginning of its name. What can't be loaded is logged and comes as none.
//     auto vehicle = co_await ContentBundleManager::LoadTemplateAsync("vehicles", "01_DV_battle");
class ContentBundleManager : public Component {
public:
    // Where the bundles lie; then the list of them. Nothing can be loaded before that task ends.
    static void SetSourceContentBundleDirectory(const std::string& directory);
    static Task<bool> Initialize();

    static Task<Ref<SceneObject>> LoadTemplateAsync(std::string bundleName, std::string assetName);
    static Task<std::optional<std::string>> LoadTextAsync(std::string bundleName, std::string assetName);
    template <class T>
    static Task<Shared<T>> LoadAssetAsync(std::string bundleName, std::string assetName);

    // From this edition's folder: "patterns" means "drovane/patterns".
    template <class T>
    static Task<Shared<T>> LoadGameAssetAsync(std::string bundleName, std::string assetName);
    template <class T>
    static Task<std::vector<Shared<T>>> LoadAllGameAssetsAsync(std::string bundleName);

    // Replaces the scene, or adds to it.
    static Task<bool> LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive = false);

    static bool IsContentBundleDownloaded(const std::string& bundleName);
    static void UnloadContentBundle(const std::string& bundleName);

    // Opens a bundle and all that it needs. The bundle's full name; empty when it can't be had.
    static Task<std::string> LoadContentBundle(std::string bundleName);
};

template <class T>
Task<Shared<T>> ContentBundleManager::LoadAssetAsync(std::string bundleName, std::string assetName) {
    const std::string bundle = co_await LoadContentBundle(bundleName);
    if (bundle.empty()) co_return Shared<T>();
    co_return Shared<T>::Load(bundle + ":" + assetName);
}
}
