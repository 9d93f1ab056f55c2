#pragma once
#include <filesystem>
#include <string>

// Throws when the file can't be read.
std::string ReadFile(const std::filesystem::path& path);

// Locks the file for as long as this process runs. Throws when another one holds it.
void ClaimFile(const std::filesystem::path& path);

// Only its owner may read the file, and it is there whole or not at all.
void WriteSecretFile(const std::filesystem::path& path, const std::string& text);
