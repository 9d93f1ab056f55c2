#pragma once
#include <string_view>

#include "servers/gameserver/Settings.h"

struct Profile;

// Countries by their codes of two small letters.
std::string_view NameOfCountry(std::string_view code);  // empty for no country
int NumberOfCountry(std::string_view code);             // 1 to 676, for good: boards are stored under it; 0 for no country

// A player's own; that of the settings while his device has named none.
Area CountryOf(const Profile& profile, const Settings& settings);
