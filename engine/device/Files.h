#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Files {
// The whole file, or none when it can't be read.
std::optional<std::string> Read(const std::filesystem::path& file);

// Replaces the file in one step, so that a crash or a full disk leaves the old content. Makes missing folders.
// Answers what went wrong, or an empty text.
[[nodiscard]] std::string Write(const std::filesystem::path& file, std::string_view bytes);

// Puts a file that can't be understood out of the way, beside its old place, and logs why.
void SetAside(const std::filesystem::path& file, std::string_view why);
}
