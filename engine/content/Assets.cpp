#include "engine/content/Assets.h"

#include <cassert>

#include "engine/content/ContentBundle.h"
#include "engine/content/Resources.h"

namespace {
std::map<std::string, std::shared_ptr<const ContentBundle>, std::less<>>& Bundles() {
    static std::map<std::string, std::shared_ptr<const ContentBundle>, std::less<>> bundles;
    return bundles;
}

// Calls `found(bundleName, bundle, asset)` for the first bundle that has it.
template <class F>
bool FindInBundles(std::string_view name, std::string_view type, const F& found) {
    const size_t colon = name.find(':');
    const std::string_view only = colon == std::string_view::npos ? "" : name.substr(0, colon);
    if (!only.empty()) name.remove_prefix(colon + 1);
    for (const auto& [bundleName, bundle] : Bundles()) {
        if (!only.empty() && bundleName != only) continue;
        if (const ContentBundle::Asset* asset = bundle->Find(name, type)) {
            found(bundleName, *bundle, *asset);
            return true;
        }
    }
    return false;
}
}

void Assets::Open(std::string bundleName, std::shared_ptr<const ContentBundle> bundle) {
    assert(bundle);
    assert(!bundleName.empty());  // an empty name means all bundles
    Bundles()[std::move(bundleName)] = std::move(bundle);
}

void Assets::Close(const std::string& bundleName) {
    Bundles().erase(bundleName);
}

std::optional<Assets::Found> Assets::Read(std::string_view name, std::string_view type) {
    const std::string ending = "." + std::string(type);
    if (auto bytes = Resources::Read(name, type)) return Found{std::string(name) + ending, std::move(*bytes)};
    std::optional<Found> found;
    FindInBundles(name, type, [&](const std::string& bundleName, const ContentBundle& bundle, const ContentBundle::Asset& asset) {
        found = {bundleName + ":" + asset.name + ending, bundle.Read(asset)};
    });
    return found;
}

bool Assets::Has(std::string_view name, std::string_view type) {
    return Resources::Has(name, type) || FindInBundles(name, type, [](auto&, auto&, auto&) {});
}

std::vector<std::string> Assets::Names(const std::string& bundleName, std::string_view type) {
    std::vector<std::string> names;
    const auto bundle = Bundles().find(bundleName);
    if (bundle == Bundles().end()) return names;
    for (const ContentBundle::Asset& asset : bundle->second->AssetsOfType(type)) names.push_back(asset.name);
    return names;
}
