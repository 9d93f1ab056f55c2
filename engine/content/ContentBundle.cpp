#include "engine/content/ContentBundle.h"

#include <algorithm>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <tuple>

std::shared_ptr<const ContentBundle> ContentBundle::Open(const std::filesystem::path& file) {
    return std::shared_ptr<const ContentBundle>(new ContentBundle(file));
}

BackgroundWork<std::shared_ptr<const ContentBundle>> ContentBundle::OpenInBackground(std::filesystem::path file) {
    return BackgroundWork<std::shared_ptr<const ContentBundle>>([file = std::move(file)](auto&) { return Open(file); });
}

ContentBundle::ContentBundle(const std::filesystem::path& path) : file(path) {
    // 1. The first line: "bundle HASH LENGTH".
    constexpr uint64_t longestLine = 80;
    const std::string start = file.Read(0, std::min(file.Length(), longestLine));
    const size_t tableStart = start.find('\n') + 1;
    char hashText[33] = {};
    unsigned long long tableLength = 0;
    if (tableStart == 0 || std::sscanf(start.c_str(), "bundle %32[0-9a-f] %llu\n", hashText, &tableLength) != 2)
        throw ContentError(path.string() + ": is no content bundle");

    // 2. The table that follows. It holds the hash of every asset, so its own hash stands for the whole bundle.
    const std::string table = file.Read(tableStart, tableLength);
    hash = ContentHash::Of(table);
    if (hash.Text() != hashText) throw ContentError(path.string() + ": its table is damaged");

    try {
        for (const auto& row : nlohmann::json::parse(table)) {
            if (!row.at(2).is_number_unsigned()) throw std::invalid_argument("a length is no count of bytes");
            assets.push_back({row.at(0), row.at(1), 0, row.at(2), ContentHash::Parse(row.at(3).get<std::string>())});
        }
    } catch (const std::exception& error) {
        throw ContentError(path.string() + ": its table can't be read: " + error.what());
    }

    // 3. The assets follow the table, one after the other.
    uint64_t offset = tableStart + tableLength;
    for (Asset& asset : assets) {
        if (asset.length > file.Length() - offset) throw ContentError(path.string() + ": is cut off");
        asset.offset = offset;
        offset += asset.length;
    }
}

const ContentBundle::Asset* ContentBundle::Find(std::string_view name, std::string_view type) const {
    const auto key = [](const Asset& asset) { return std::pair<std::string_view, std::string_view>(asset.name, asset.type); };
    const auto found = std::ranges::lower_bound(assets, std::pair(name, type), {}, key);
    return found != assets.end() && key(*found) == std::pair(name, type) ? &*found : nullptr;
}

std::vector<ContentBundle::Asset> ContentBundle::AssetsOfType(std::string_view type) const {
    std::vector<Asset> found;
    std::ranges::copy_if(assets, std::back_inserter(found), [&](const Asset& asset) { return asset.type == type; });
    return found;
}

std::string ContentBundle::Read(const Asset& asset) const {
    std::string bytes = file.Read(asset.offset, asset.length);
    Compare(asset, ContentHash::Of(bytes));
    return bytes;
}

void ContentBundle::Verify() const {
    constexpr uint64_t blockLength = 256 << 10;
    for (const Asset& asset : assets) {
        uint64_t done = 0;
        const auto nextBlock = [&] {
            std::string block = file.Read(asset.offset + done, std::min(blockLength, asset.length - done));
            done += block.size();
            return block;
        };
        Compare(asset, ContentHash::OfBlocks(nextBlock));
    }
}

void ContentBundle::Compare(const Asset& asset, ContentHash found) const {
    if (found != asset.hash) throw ContentError(File().string() + ": its asset " + asset.name + "." + asset.type + " is damaged");
}

std::optional<std::string> ContentBundle::Read(std::string_view name, std::string_view type) const {
    const Asset* asset = Find(name, type);
    return asset ? std::optional(Read(*asset)) : std::nullopt;
}
