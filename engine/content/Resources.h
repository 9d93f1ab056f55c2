#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Assets that come with the application, found by path without extension: "Drovane/GuiPrefabs/Common/SplashDV", "Drovane/Fonts/fntShare",
// "Sounds/click". Paths are looked up in a table and never reach the file system.
namespace Resources {
void Open(const std::filesystem::path& file);  // once at start: "resources" in the content folder; throws ContentError

std::optional<std::string> Read(std::string_view path, std::string_view type);  // none when missing; throws ContentError when damaged
bool Has(std::string_view path, std::string_view type);
std::vector<std::string> Paths(std::string_view folder, std::string_view type);  // all below a folder such as "Sounds/", sorted
}
