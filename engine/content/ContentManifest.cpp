#include "engine/content/ContentManifest.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/content/ContentBundle.h"

ContentManifest ContentManifest::Parse(std::string_view json) {
    ContentManifest manifest;
    try {
        const auto parsed = nlohmann::json::parse(json);
        if (const auto resources = parsed.find("resources"); resources != parsed.end())
            manifest.resources = ContentHash::Parse(resources->get<std::string>());  // missing in older manifests
        for (const auto& entry : parsed.at("bundles"))
            manifest.bundles.push_back({entry.at("name"), ContentHash::Parse(entry.at("hash").get<std::string>()), entry.at("needs")});
    } catch (const std::exception& error) {
        throw ContentError(std::string("manifest: ") + error.what());
    }
    for (const Bundle& bundle : manifest.bundles)
        if (!IsContentName(bundle.name)) throw ContentError("manifest: \"" + bundle.name + "\" can't be a bundle's name");
    std::ranges::sort(manifest.bundles, {}, &Bundle::name);
    return manifest;
}

ContentManifest ContentManifest::Read(const std::filesystem::path& bundleFile) {
    return Parse(ContentBundle::Open(bundleFile)->Read("manifest", "json").value_or(""));
}

std::string ContentManifest::Json() const {
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    for (const Bundle& bundle : bundles) list.push_back({{"name", bundle.name}, {"hash", bundle.hash.Text()}, {"needs", bundle.needs}});
    return nlohmann::ordered_json{{"resources", resources.Text()}, {"bundles", list}}.dump(1);
}

const ContentManifest::Bundle* ContentManifest::Find(std::string_view name) const {
    const auto found = std::ranges::lower_bound(bundles, name, {}, &Bundle::name);
    return found != bundles.end() && found->name == name ? &*found : nullptr;
}

std::vector<std::string> ContentManifest::NamesWithVariant() const {
    std::vector<std::string> names;
    for (const Bundle& bundle : bundles)
        if (bundle.name.find('.') != std::string::npos) names.push_back(bundle.name);
    return names;
}

bool IsContentName(std::string_view name) {
    return !name.empty() && name.front() != '/' && name.find("..") == name.npos &&
           name.find_first_of(std::string_view("\\\0", 2)) == name.npos;
}
