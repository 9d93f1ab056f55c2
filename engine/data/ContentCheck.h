#pragma once

#include <filesystem>
#include <functional>

// Builds every scene and template of the packed content without waking it, and lets each component check its fields. Logs mistakes with
// file and line; true if there are none. `gamesChecks` runs further checks once all bundles are open.
bool CheckAllContent(const std::filesystem::path& contentFolder, const std::function<void()>& gamesChecks = {});
