#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/BackgroundWork.h"
#include "engine/content/ContentError.h"
#include "engine/content/ContentHash.h"
#include "engine/content/OpenFile.h"

// A file of packed assets. Opening it reads only the table; an asset's bytes are read and checked on demand. It never changes after that,
// so any thread may read.
class ContentBundle {
public:
    struct Asset {
        std::string name;  // the source file's name without its extension, case preserved
        std::string type;  // the extension: "scene", "template", "txt", "json", "png", "ogg", "ttf", "font", "sprites"
        uint64_t offset = 0, length = 0;
        ContentHash hash;
    };

    static std::shared_ptr<const ContentBundle> Open(const std::filesystem::path& file);  // throws ContentError
    static BackgroundWork<std::shared_ptr<const ContentBundle>> OpenInBackground(std::filesystem::path file);

    const std::filesystem::path& File() const { return file.Path(); }
    ContentHash Hash() const { return hash; }
    const std::vector<Asset>& Assets() const { return assets; }             // sorted by name, then type
    const Asset* Find(std::string_view name, std::string_view type) const;  // null if there is no such asset
    std::vector<Asset> AssetsOfType(std::string_view type) const;

    std::string Read(const Asset& asset) const;  // its bytes; throws ContentError when they are damaged
    std::optional<std::string> Read(std::string_view name, std::string_view type) const;  // none if there is no such asset
    void Verify() const;  // reads all assets, a block at a time; throws ContentError when one is damaged

private:
    explicit ContentBundle(const std::filesystem::path& path);
    void Compare(const Asset& asset, ContentHash found) const;

    OpenFile file;
    ContentHash hash;
    std::vector<Asset> assets;
};
