#pragma once

#include <filesystem>
#include <functional>

// Builds every scene and template of the packed content without waking it, and lets each component look at its fields.
// Mistakes are logged with file and line. True when there are none. `gamesChecks` are further ones; all bundles are open then.
bool CheckAllContent(const std::filesystem::path& contentFolder, const std::function<void()>& gamesChecks = {});
