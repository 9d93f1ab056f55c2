#pragma once

#include <string>

class BaseSprite;

namespace CountryFlags {
// The code comes from other players. If it has no picture, the flag for an unknown country is shown.
void Show(BaseSprite& sprite, const std::string& countryCode);
}
