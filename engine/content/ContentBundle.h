#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/BackgroundWork.h"
#include "engine/content/ContentHash.h"

// Damaged or unreadable content. The text names the file; whoever asked logs it, and the game goes on.
struct ContentError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One file of packed assets. Opening reads only the table; an asset's bytes are read and checked when asked for.
// Nothing changes after opening, so any thread may read.
class ContentBundle {
public:
    struct Asset {
        std::string name;  // the source file's name without its ending, in its own case
        std::string type;  // the ending: "scene", "template", "txt", "json", "png", "ogg", "ttf", "sprites"
        uint64_t offset = 0, length = 0;
        ContentHash hash;
    };

    static std::shared_ptr<const ContentBundle> Open(const std::filesystem::path& file);  // throws ContentError
    static BackgroundWork<std::shared_ptr<const ContentBundle>> OpenInBackground(std::filesystem::path file);

    const std::filesystem::path& File() const { return file; }
    ContentHash Hash() const { return hash; }
    const std::vector<Asset>& Assets() const { return assets; }  // by name, then type
    std::vector<Asset> AssetsOfType(std::string_view type) const;
    const Asset* Find(std::string_view name, std::string_view type) const;  // none when it has no such asset

    std::string Read(const Asset& asset) const;  // its bytes; throws ContentError when they are damaged
    std::optional<std::string> Read(std::string_view name, std::string_view type) const;

    ~ContentBundle();
    ContentBundle(const ContentBundle&) = delete;

private:
    explicit ContentBundle(const std::filesystem::path& file);
    std::string ReadBytes(uint64_t offset, uint64_t length) const;

    std::filesystem::path file;
    int descriptor = -1;  // kept open: a bundle that is packed anew meanwhile stays whole for those who read the old one
    uint64_t fileLength = 0;
    ContentHash hash;
    std::vector<Asset> assets;
};
