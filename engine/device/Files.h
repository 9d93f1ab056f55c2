#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Files {
// The whole file, or none if it can't be read.
std::optional<std::string> Read(const std::filesystem::path& file);

// Replaces the file atomically, so that a crash or a full disk leaves the old content. Creates missing folders. Returns what
// went wrong, or an empty text.
[[nodiscard]] std::string Write(const std::filesystem::path& file, std::string_view bytes);

// Renames a damaged file, so that it is out of the way but not lost, and logs why.
void SetAside(const std::filesystem::path& file, std::string_view why);
}
