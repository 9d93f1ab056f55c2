#pragma once

#include <filesystem>

// Logs which templates, pictures and names are missing for what the game server's catalogues offer. All bundles must be open.
void CheckOffers(const std::filesystem::path& catalogues);
