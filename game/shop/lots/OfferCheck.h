#pragma once

#include <filesystem>

// Logs what the game lacks of all that the game server's catalogues offer: templates, pictures, names. All bundles must be open.
void CheckOffers(const std::filesystem::path& catalogues);
