#pragma once
#include <filesystem>

// Until January 2027, hosts changed the delivered files themselves. Writes what they have changed in `old`, which was once `given`, into
// the files that the server reads now, unless these already exist.
void KeepOldChanges(const std::filesystem::path& old, const std::filesystem::path& given, const std::filesystem::path& dataFolder);
