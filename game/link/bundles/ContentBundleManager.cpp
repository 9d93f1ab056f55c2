/*
 * Opens bundles of packed assets from a folder or a web host and reads templates, texts and levels
 * out of them. Initialize fetches the manifest, which has to be there before a load, because
 * names, hashes and dependencies come from it. A load completes the name, picks a variant, starts
 * the bundle and its needs in parallel, and then asks GetLoadedContentBundle whether all of them
 * are open. The maps below are shared by all loads and keyed by full names; reference counts in
 * them decide when a bundle is closed.
 */
#include "game/link/bundles/ContentBundleManager.h"

#include <algorithm>
#include <map>

#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "engine/objects/Scenes.h"
#include "engine/web/BundleCache.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/bundles/BundleUtility.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

namespace ContentBundles {
using Manager = ContentBundleManager;

std::string Manager::BaseDownloadingURL;
std::vector<std::function<std::optional<std::string>(const std::string&)>> Manager::overrideBaseDownloadingURL;
std::vector<std::string> Manager::ActiveVariants;
std::shared_ptr<const ContentManifest> Manager::ContentBundleManifestObject;

namespace {
constexpr std::string_view fileScheme = "file://";
using LogType = Log::Level;
using Opened = std::shared_ptr<const ContentBundle>;

std::map<std::string, Shared<LoadedContentBundle>> m_LoadedContentBundles;  // added by the first request; without content until open
std::map<std::string, ContentBundleLoadOperation> m_InProgressOperations;   // kept until the bundle is unloaded
std::map<std::string, std::string> m_DownloadingErrors;                     // a bundle that failed stays failed
std::map<std::string, std::vector<std::string>> m_Dependencies;

void Tell(LogType level, const std::string& text) {
    const std::string line = "[ContentBundleManager] " + text;
    if (level == LogType::Error) return Log::Error(line);
    if (Manager::logMode == Manager::LogMode::All) level == LogType::Warning ? Log::Warning(line) : Log::Info(line);
}

void LogError(const std::string& text) {
    Tell(LogType::Error, text);
}

// ---- Addresses

std::string GetContentBundleBaseDownloadingURL(const std::string& name) {
    for (const auto& other : Manager::overrideBaseDownloadingURL)
        if (const auto base = other(name)) return *base;
    return Manager::BaseDownloadingURL;
}

// The base may lack its last slash, for example after SetSourceContentBundleDirectory, so it
// passes through WithSlash before the name is joined on.
std::string GetSourceURL(const std::string& name) {
    return Utility::WithSlash(GetContentBundleBaseDownloadingURL(name)) + name;
}

std::optional<std::filesystem::path> LocalFile(const std::string& address) {
    if (address.starts_with(fileScheme)) return address.substr(fileScheme.size());
    if (address.find("://") == address.npos) return address;
    return {};
}

std::string Failure(const std::string& name, const std::exception& cause) {
    return Format("Failed downloading bundle {0} from {1}: {2}", name, GetSourceURL(name), std::string(cause.what()));
}

// ---- Opening; failures throw ContentError

ContentBundleLoadOperation ContentBundleDownloadFromWebOperation(std::shared_ptr<FileDownload> download) {
    co_await Until{[download] { return download->Done(); }};
    if (!download->Error().empty()) throw ContentError(download->Error());
}

Task<Opened> ContentBundleDownloadFileOperation(std::filesystem::path file) {
    BackgroundWork<Opened> work = ContentBundle::OpenInBackground(std::move(file));
    do co_await NextFrame;  // no load ends inside the call that starts it
    while (!work.Done());
    co_return work.Take();
}

// A cached file that can't be opened costs only a warning: control leaves the handler and goes on
// to the fetch below, which stands outside because co_await isn't allowed in a handler. A
// ContentError from the second opening goes to the caller.
Task<Opened> ContentBundleDownloadWebRequestOperation(std::string address, ContentHash hash) {
    if (BundleCache::Has(address, hash)) {
        try {
            co_return co_await ContentBundleDownloadFileOperation(BundleCache::File(address, hash));
        } catch (const ContentError& damage) {
            Tell(LogType::Warning, std::string(damage.what()) + "; it is fetched again");
        }
    }
    co_await ContentBundleDownloadFromWebOperation(BundleCache::Fetch(address, hash));
    co_return co_await ContentBundleDownloadFileOperation(BundleCache::File(address, hash));
}

// A ContentError ends up in m_DownloadingErrors instead of being thrown, so whoever awaits this
// must ask GetLoadedContentBundle for the outcome. The manifest is used without a check;
// LoadContentBundle and CachingBundles make sure beforehand that it is set.
ContentBundleLoadOperation ContentBundleDownloadOperation(std::string name, Shared<LoadedContentBundle> into) {
    const std::string address = GetSourceURL(name);
    try {
        const ContentManifest::Bundle* listed = Manager::ContentBundleManifestObject->Find(name);
        if (!listed) throw ContentError("the manifest doesn't list it");
        const auto file = LocalFile(address);
        const Task<Opened> opening =
            file ? ContentBundleDownloadFileOperation(*file) : ContentBundleDownloadWebRequestOperation(address, listed->hash);
        into->m_ContentBundle = co_await opening;
        // If the bundle was unloaded and requested again while opening, the map holds a new object
        // with its own count. This older one has 0 and must not register its content under the
        // same name.
        if (into->m_ReferencedCount > 0) Assets::Open(name, into->m_ContentBundle);  // otherwise it was unloaded meanwhile
    } catch (const ContentError& error) {
        m_DownloadingErrors.emplace(name, Failure(name, error));
    }
}

// ---- References

ContentBundleLoadOperation LoadContentBundleInternal(const std::string& name) {
    // An opening is started only if the map lacks the bundle; further requests raise the count and
    // share the same task, finished or not.
    const auto [place, isNew] = m_LoadedContentBundles.try_emplace(name, Shared<LoadedContentBundle>::Make());
    ++place->second->m_ReferencedCount;
    if (isNew) m_InProgressOperations[name] = ContentBundleDownloadOperation(name, place->second);
    return m_InProgressOperations.at(name);
}

void OnUnload(const std::string& name, LoadedContentBundle& loaded) {
    Assets::Close(name);
    loaded.unload();
}

void UnloadContentBundleInternal(const std::string& name) {
    const auto found = m_LoadedContentBundles.find(name);
    // The count falls inside the condition: after two loads, the first unload takes it from 2 to 1
    // and returns, the second takes it to 0 and goes on.
    if (found == m_LoadedContentBundles.end() || --found->second->m_ReferencedCount > 0) return;
    // This handle keeps the object alive after its entry is erased. Both entries go before the
    // event is raised, so a listener that loads the bundle again starts afresh.
    const auto loaded = found->second;
    m_LoadedContentBundles.erase(found);
    m_InProgressOperations.erase(name);
    OnUnload(name, *loaded);
    Tell(LogType::Info, name + " has been unloaded successfully");
}

// The variants are chosen only once, so that unloading releases the same bundles.
std::vector<ContentBundleLoadOperation> LoadDependencies(const std::string& name) {
    const auto [needs, isNew] = m_Dependencies.try_emplace(name);
    if (const auto* listed = Manager::ContentBundleManifestObject->Find(name); listed && isNew)
        std::ranges::transform(listed->needs, std::back_inserter(needs->second), Manager::RemapVariantName);
    std::vector<ContentBundleLoadOperation> openings;
    std::ranges::transform(needs->second, std::back_inserter(openings), LoadContentBundleInternal);
    return openings;
}

// Opens the bundle of exactly this name in parallel with everything it needs.
Task<bool> LoadWithDependencies(std::string name) {
    Tell(LogType::Info, "Loading Content Bundle : " + name);
    // All openings are started before the first wait, so they overlap. A failed one doesn't throw
    // its ContentError here, and the others are still awaited.
    auto openings = LoadDependencies(name);
    openings.push_back(LoadContentBundleInternal(name));
    co_await NextFrame;  // even if everything is open already, because no load ends inside the call that starts it
    for (const auto& opening : openings) co_await opening;

    std::string error;
    if (Manager::GetLoadedContentBundle(name, error)) co_return true;
    // An empty error means that something was unloaded during the wait, so it is neither open nor
    // failed.
    if (!error.empty()) LogError(error);
    co_return false;
}

// Returns the first match in the manifest's order, so a beginning that fits several bundles gives
// the one listed earliest. An empty beginning would fit every name and is therefore refused.
std::string FindContentBundle(const std::string& beginning) {
    if (!Manager::ContentBundleManifestObject) {
        LogError("Please initialize ContentBundleManifest by calling ContentBundleManager.Initialize()");
        return {};
    }
    for (const ContentManifest::Bundle& bundle : Manager::ContentBundleManifestObject->bundles)
        if (!beginning.empty() && bundle.name.starts_with(beginning)) return bundle.name;
    LogError("No assets bundle found with name starts with '" + beginning + "'");
    return {};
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

void Manager::SetSourceContentBundleURL(const std::string& address) {
    const bool isPath = address.starts_with('/') || (address.size() > 1 && address[1] == ':');  // or with a drive, "C:"
    BaseDownloadingURL = std::string(isPath ? fileScheme : "") + Utility::WithSlash(address) + Utility::GetPlatformName() + "/";
}

void Manager::SetSourceContentBundleAbsoluteDirectory(const std::filesystem::path& path) {
    BaseDownloadingURL = Utility::WithSlash(path) + Utility::GetPlatformName() + "/";
}

void Manager::SetSourceContentBundleDirectory(const std::filesystem::path& path) {
    if (path.is_absolute()) return SetSourceContentBundleAbsoluteDirectory(path);
    BaseDownloadingURL = std::string(fileScheme) + (Device::ContentFolder() / path).string();
}

void Manager::SetDevelopmentContentBundleServer() {
    // If the resource is missing or blank, BaseDownloadingURL keeps its former value.
    std::string address = Resources::Read("ContentBundleServerURL", "txt").value_or("");
    std::erase_if(address, [](unsigned char c) { return std::isspace(c); });
    if (address.empty()) return LogError("Development Server URL could not be found.");
    SetSourceContentBundleURL(address);
}

// The manifest bears the platform's name, like the folder it lies in: for a platform "X" and a
// base ending in "X/", the address ends in "X/X".
ContentBundleLoadManifestOperation Manager::Initialize() {
    return Initialize(Utility::GetPlatformName());
}

ContentBundleLoadManifestOperation Manager::Initialize(std::string manifestBundleName) {
    Tell(LogType::Info, "Loading Content Bundle Manifest: " + manifestBundleName);
    const std::string address = GetSourceURL(manifestBundleName);
    // A separate object is filled and published only after it has been read, so a failure leaves
    // the former manifest in use.
    const auto manifest = std::make_shared<ContentManifest>();
    co_await NextFrame;
    try {
        // A manifest on the web is downloaded every time, because nothing else tells whether any bundle has changed.
        const auto read = [manifest](const std::filesystem::path& file) { *manifest = ContentManifest::Read(file); };
        if (const auto file = LocalFile(address))
            read(*file);
        else
            co_await ContentBundleDownloadFromWebOperation(std::make_shared<FileDownload>(address, "", read));
        ContentBundleManifestObject = manifest;
        co_return true;
    } catch (const ContentError& error) {
        LogError(Failure(manifestBundleName, error));
    }
    co_return false;
}

// With "hd" and "sd" active in this order, "vehicles" and "vehicles.sd" both become "vehicles.hd"
// if the manifest has that variant. A name without variants comes back unchanged.
std::string Manager::RemapVariantName(const std::string& bundleName) {
    if (!ContentBundleManifestObject) return bundleName;
    const std::string base = bundleName.substr(0, bundleName.find('.')) + ".";
    std::vector<std::string> candidates = ContentBundleManifestObject->NamesWithVariant();
    std::erase_if(candidates, [&](const std::string& name) { return !name.starts_with(base); });
    if (candidates.empty()) return bundleName;

    // The rank is the position in ActiveVariants, and an inactive variant ranks at the end, behind
    // the active ones. min returns the first of equals, so if none is active, the first candidate
    // wins. It needs at least one candidate, which the return above ensures.
    const auto rank = [&](const std::string& name) { return std::ranges::find(ActiveVariants, name.substr(base.size())); };
    const std::string best = std::ranges::min(candidates, {}, rank);
    if (rank(best) == ActiveVariants.end())
        Tell(LogType::Warning, "Ambigious content bundle variant chosen because there was no matching active variant: " + best);
    return best;
}

// The name is completed first and then remapped, because the search may hit any variant: "veh" may
// find "vehicles.sd", which then turns into "vehicles.hd".
Task<std::string> Manager::LoadContentBundle(std::string bundleName) {
    const std::string name = RemapVariantName(FindContentBundle(bundleName));
    if (name.empty()) {
        co_await NextFrame;  // failures are also reported in a later frame
        co_return "";
    }
    co_return co_await LoadWithDependencies(name) ? name : "";
}

Task<std::string> Manager::OpenFor(std::string what, std::string bundleName) {
    Tell(LogType::Info, "Loading " + what + " from " + bundleName + " bundle");
    return LoadContentBundle(std::move(bundleName));
}

// Passes exact names to LoadWithDependencies, because LoadContentBundle would swap each variant
// for the preferred one. What is opened here stays open until it is unloaded.
Task<> Manager::CachingBundles() {
    const auto manifest = ContentBundleManifestObject;
    if (!manifest) co_return;
    Log::Info(Format("Caching:\nspaceOccupied: {0}", BundleCache::SpaceOccupied()));
    std::vector<Task<bool>> loads;
    for (const ContentManifest::Bundle& bundle : manifest->bundles) {
        if (BundleCache::Has(GetSourceURL(bundle.name), bundle.hash)) continue;
        Log::Info(Format("Load bundle: {0}, isCached: {1}", bundle.name, false));
        loads.push_back(LoadWithDependencies(bundle.name));
    }
    for (const auto& load : loads) co_await load;
}

// An entry exists from the first request on, so the content pointer is what tells an open bundle
// from one that is still opening or has failed.
bool Manager::IsContentBundleDownloaded(const std::string& bundleName) {
    const auto found = m_LoadedContentBundles.find(bundleName);
    return found != m_LoadedContentBundles.end() && found->second->m_ContentBundle;
}

// The bundle itself is looked at first, then its needs; the first one that has failed or isn't
// open decides the result. None with an empty error means that it is still opening, wasn't
// requested or has been unloaded.
Shared<LoadedContentBundle> Manager::GetLoadedContentBundle(const std::string& bundleName, std::string& error) {
    std::vector<std::string> names{bundleName};
    if (const auto needs = m_Dependencies.find(bundleName); needs != m_Dependencies.end())
        names.insert(names.end(), needs->second.begin(), needs->second.end());
    error.clear();
    for (const std::string& name : names) {
        if (const auto failed = m_DownloadingErrors.find(name); failed != m_DownloadingErrors.end()) error = failed->second;
        if (!error.empty() || !IsContentBundleDownloaded(name)) return {};
    }
    return m_LoadedContentBundles.at(bundleName);
}

// Each load counted the bundle and its needs once, so each unload lowers them all once. If A needs
// B and was loaded twice, both counts are 2, and the second unload closes both unless another load
// still holds B. The list of needs is kept until A is gone, since the next unload has to release
// the same names.
void Manager::UnloadContentBundle(const std::string& bundleName) {
    const std::string name = RemapVariantName(bundleName);
    if (!m_LoadedContentBundles.contains(name)) return;
    for (const std::string& needed : CollectionExtensions::GetValueOrDefault(m_Dependencies, name)) UnloadContentBundleInternal(needed);
    UnloadContentBundleInternal(name);
    if (!m_LoadedContentBundles.contains(name)) m_Dependencies.erase(name);
}

ContentBundleLoadAssetOperation<Ref<SceneObject>> Manager::LoadTemplateAsync(std::string bundleName, std::string assetName) {
    const std::string bundle = co_await OpenFor(assetName, bundleName);
    if (bundle.empty()) co_return Ref<SceneObject>();
    try {
        if (auto loaded = Templates::Load(bundle + ":" + assetName)) co_return loaded;
        LogError("The bundle " + bundle + " holds no template " + assetName);
    } catch (const ContentError& error) {
        LogError(error.what());
    }
    co_return Ref<SceneObject>();
}

ContentBundleLoadAssetOperation<std::optional<std::string>> Manager::LoadTextAsync(std::string bundleName, std::string assetName) {
    auto found = Read(co_await OpenFor(assetName, bundleName), assetName, "txt");
    co_return found ? std::optional(std::move(found->bytes)) : std::nullopt;
}

ContentBundleLoadLevelOperation Manager::LoadLevelAsync(std::string bundleName, std::string levelName, bool isAdditive) {
    const auto scene = Read(co_await OpenFor(levelName, bundleName), levelName, "scene");
    if (!scene) co_return false;
    if (isAdditive) co_return !Templates::Build(scene->file, scene->bytes).empty();

    // If something else requests a scene in the same frame, this one is never built. That doesn't count as a failure.
    const auto failed = std::make_shared<bool>(false);
    // The builder runs while this coroutine is suspended; the shared flag carries its result back
    // to the last line.
    Scenes::Replace(levelName, [scene = *scene, failed] {
        *failed = true;  // stays true if building throws
        *failed = Templates::Build(scene.file, scene.bytes).empty();
    });
    co_await NextFrame;  // the scene is built at the end of this frame
    co_return !*failed;
}

std::string Manager::GameBundle(const std::string& bundleName) {
    return HelpTools::GameBundle(bundleName);
}
}

// The folder is worked out on the first call and kept, so the interface must be settled by then.
std::string HelpTools::GameBundle(const std::string& bundle) {
    static const std::string folder = Lowered(ToString(GameData::CurInterface())) + "/";
    return folder + Lowered(bundle);
}
