#pragma once
#include <filesystem>
#include <string>

// Throws if the file can't be read.
std::string ReadFile(const std::filesystem::path& path);

// Locks the file for as long as this process runs. Throws if another process holds it.
void ClaimFile(const std::filesystem::path& path);

// Replaces the file in one step. Only its owner may read it.
void WriteSecretFile(const std::filesystem::path& path, const std::string& text);
