#include "engine/content/Resources.h"

#include "engine/content/ContentBundle.h"

namespace {
std::shared_ptr<const ContentBundle> bundle;
}

void Resources::Open(const std::filesystem::path& file) {
    bundle = ContentBundle::Open(file);
}

std::optional<std::string> Resources::Read(std::string_view path, std::string_view type) {
    return bundle ? bundle->Read(path, type) : std::nullopt;
}

bool Resources::Has(std::string_view path, std::string_view type) {
    return bundle && bundle->Find(path, type);
}

std::vector<std::string> Resources::Paths(std::string_view folder, std::string_view type) {
    std::vector<std::string> paths;
    if (!bundle) return paths;
    for (const ContentBundle::Asset& asset : bundle->AssetsOfType(type))
        if (asset.name.starts_with(folder)) paths.push_back(asset.name);
    return paths;
}
