#pragma once
#include <string_view>

#include "servers/gameserver/Settings.h"

struct Profile;

// Countries by their codes of two lower-case letters.
std::string_view NameOfCountry(std::string_view code);  // empty if there is no such country
int NumberOfCountry(std::string_view code);             // 1 to 676, or 0 if there is none. It never changes: boards are stored under it

// The player's own country. Until their device has named one, it is that of the settings.
Area CountryOf(const Profile& profile, const Settings& settings);
