#include "game/link/bundles/ContentBundleManager.h"

#include <map>

#include "engine/content/Assets.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/tools/HelpTools.h"

namespace ContentBundles {
namespace {
#ifdef __ANDROID__
constexpr const char* platform = "Android";
#else
constexpr const char* platform = "Linux";
#endif

std::filesystem::path directory;
ContentManifest manifest;

using Opened = std::shared_ptr<const ContentBundle>;
struct Bundle {
    Task<Opened> opening;  // none when it can't be opened; that stays so
    int references = 0;
};
std::map<std::string, Bundle> bundles;

void LogError(const std::string& text) {
    Log::Error("[ContentBundleManager] " + text);
}

Task<Opened> Open(std::string name) {
    BackgroundWork<Opened> work = ContentBundle::OpenInBackground(directory / name);
    do co_await NextFrame;  // no load ends inside the call that starts it
    while (!work.Done());
    try {
        co_return work.Take();
    } catch (const ContentError& error) {
        LogError("Failed downloading bundle " + name + ": " + error.what());
    }
    co_return nullptr;
}

const ContentManifest::Bundle* FindContentBundle(const std::string& beginning) {
    for (const ContentManifest::Bundle& bundle : manifest.bundles)
        if (bundle.name.starts_with(beginning)) return &bundle;
    return nullptr;
}

std::vector<std::string> WithWhatItNeeds(const ContentManifest::Bundle& bundle) {
    std::vector<std::string> names = bundle.needs;
    names.push_back(bundle.name);
    return names;
}

std::optional<Assets::Found> Read(const std::string& bundle, const std::string& asset, const char* type) {
    if (bundle.empty()) return {};
    try {
        if (auto found = Assets::Read(bundle + ":" + asset, type)) return found;
        LogError("The bundle " + bundle + " holds no " + asset + "." + type);
    } catch (const ContentError& error) {
        LogError(error.what());
    }
    return {};
}
}

void ContentBundleManager::SetSourceContentBundleDirectory(const std::filesystem::path& path) {
    directory = path / platform;
}

// The list lies in a bundle named after the platform.
Task<bool> ContentBundleManager::Initialize() {
    const Opened bundle = co_await Open(platform);
    if (!bundle) co_return false;
    try {
        manifest = ContentManifest::Parse(bundle->Read("manifest", "json").value_or(""));
        co_return true;
    } catch (const ContentError& error) {
        LogError(error.what());
    }
    co_return false;
}

Task<std::string> ContentBundleManager::LoadContentBundle(std::string bundleName) {
    const ContentManifest::Bundle* found = bundleName.empty() ? nullptr : FindContentBundle(bundleName);
    if (!found) {
        LogError("No assets bundle found with name starts with '" + bundleName + "'");
        co_await NextFrame;
        co_return "";
    }

    // All of them open side by side.
    const std::string name = found->name;
    const std::vector<std::string> needed = WithWhatItNeeds(*found);
    std::vector<Task<Opened>> openings;
    for (const std::string& one : needed) {
        Bundle& bundle = bundles[one];
        if (++bundle.references == 1) bundle.opening = Open(one);
        openings.push_back(bundle.opening);
    }
    co_await NextFrame;

    bool isComplete = true;
    for (size_t i = 0; i < needed.size(); ++i) {
        const Opened bundle = co_await openings[i];
        if (bundle && bundles.contains(needed[i])) Assets::Open(needed[i], bundle);
        isComplete = isComplete && bundle;
    }
    co_return isComplete ? name : "";
}

bool ContentBundleManager::IsContentBundleDownloaded(const std::string& bundleName) {
    const auto found = bundles.find(bundleName);
    return found != bundles.end() && !found->second.opening.Running() && found->second.opening.Result();
}

void ContentBundleManager::UnloadContentBundle(const std::string& bundleName) {
    const ContentManifest::Bundle* found = FindContentBundle(bundleName);
    if (!found || !bundles.contains(found->name)) return;
    for (const std::string& one : WithWhatItNeeds(*found)) {
        if (--bundles[one].references > 0) continue;
        bundles.erase(one);
        Assets::Close(one);
    }
}

Task<Ref<SceneObject>> ContentBundleManager::LoadTemplateAsync(std::string bundleName, std::string assetName) {
    const std::string bundle = co_await LoadContentBundle(bundleName);
    if (bundle.empty()) co_return Ref<SceneObject>();
    const auto loaded = Templates::Load(bundle + ":" + assetName);
    if (!loaded) LogError("The bundle " + bundle + " holds no template " + assetName);
    co_return loaded;
}

Task<std::optional<std::string>> ContentBundleManager::LoadTextAsync(std::string bundleName, std::string assetName) {
    auto found = Read(co_await LoadContentBundle(bundleName), assetName, "txt");
    co_return found ? std::optional(std::move(found->bytes)) : std::nullopt;
}

Task<bool> ContentBundleManager::LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive) {
    const auto scene = Read(co_await LoadContentBundle(bundleName), levelName, "scene");
    if (!scene) co_return false;
    const auto build = [scene = *scene] { Templates::Build(scene.file, scene.bytes); };
    if (isAdditive) {
        build();
        co_return true;
    }
    Scenes::Replace(levelName, build);
    co_await NextFrame;
    co_return true;
}

std::string ContentBundleManager::GameBundle(const std::string& bundleName) {
    return HelpTools::GameBundle(bundleName);
}

std::vector<std::string> ContentBundleManager::AssetNames(const std::string& bundle, const char* type) {
    std::vector<std::string> names;
    if (const auto found = bundles.find(bundle); found != bundles.end())
        for (const ContentBundle::Asset& asset : found->second.opening.Result()->AssetsOfType(type)) names.push_back(asset.name);
    return names;
}
}
