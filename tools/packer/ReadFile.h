/*
 * Returns a whole file's bytes as one string, through OpenFile.
 */
#pragma once

#include <filesystem>
#include <string>

#include "engine/content/OpenFile.h"

inline std::string ReadFile(const std::filesystem::path& path) {
    const OpenFile file(path);
    return file.Read(0, file.Length());
}
