#pragma once

#include <cstdlib>
#include <filesystem>

#include "engine/content/Resources.h"

// Opens the packed resources beside a program: Drovane's or, with EDITION=quillon in the environment, those of that edition.
inline void OpenResources(const char* program) {
    const char* edition = std::getenv("EDITION");
    Resources::Open(std::filesystem::canonical(program).parent_path().parent_path() / "content" / (edition ? edition : "drovane") /
                    "resources");
}
