#include "engine/content/BundleWriter.h"

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <tuple>

#include "engine/content/ContentBundle.h"

ContentHash WriteBundle(const std::filesystem::path& file, std::vector<AssetToPack> assets) {
    const auto key = [](const AssetToPack& asset) { return std::tie(asset.name, asset.type); };
    std::ranges::sort(assets, {}, key);
    if (const auto twice = std::ranges::adjacent_find(assets, {}, key); twice != assets.end())
        throw ContentError(file.string() + ": two assets are called " + twice->name + "." + twice->type);

    auto table = nlohmann::json::array();
    std::string bytes;
    for (const AssetToPack& asset : assets) {
        table.push_back({asset.name, asset.type, asset.bytes.size(), ContentHash::Of(asset.bytes).Text()});
        bytes += asset.bytes;
    }
    const std::string tableText = table.dump();
    const ContentHash hash = ContentHash::Of(tableText);
    WriteWholeFile(file, "bundle " + hash.Text() + " " + std::to_string(tableText.size()) + "\n" + tableText + bytes);
    return hash;
}

void WriteWholeFile(const std::filesystem::path& file, std::string_view bytes) {
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path unfinished = file.string() + ".new";
    std::ofstream out(unfinished, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    out.close();
    if (!out) throw ContentError(unfinished.string() + ": cannot be written");
    std::filesystem::rename(unfinished, file);
}
