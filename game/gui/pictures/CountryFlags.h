#pragma once

#include <string>

class BaseSprite;

namespace CountryFlags {
// Codes come from other players: one that has no picture shows the flag for an unknown country.
void Show(BaseSprite& sprite, const std::string& countryCode);
}
